import { expect, test, vi } from "vitest";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { decide, learnAnswer, verdictOn } from "./orderAnswers";

let state = "service_god";
vi.mock("../../../../kit/orders/ordersApi", () => ({
  moveOrder: async (_: number, state: string) => state,
  loadOrder: async () => ({ state }),
}));
vi.mock("../../../../link/im/keepAnswer", () => ({ keepAnswer: vi.fn() }));

const question = (sentTime: number) => ({ messageDirection: "RECEIVE", sentTime }) as MessageContent;

test("who was refused asks anew, and gets a new answer", async () => {
  const [first, again] = [question(1000), question(2000)];
  await decide(first, 7, false);
  expect(verdictOn(7, first)).toEqual({ result: 2, ok: false });
  expect(verdictOn(7, again)).toEqual({ result: 1, ok: false });
  await decide(again, 7, true);
  expect(verdictOn(7, again)).toEqual({ result: 2, ok: true });
});

test("what was answered elsewhere, or needs no answer any more, is not asked here", async () => {
  const message = question(1000);
  await learnAnswer(message, 8);
  expect(verdictOn(8, message)).toEqual({ result: 1, ok: false });
  state = "service_accept";
  await learnAnswer(message, 8);
  expect(verdictOn(8, message)).toEqual({ result: 2, ok: true });
  state = "service_complete";
  await learnAnswer(message, 9);
  expect(verdictOn(9, message)).toEqual({ result: 0, ok: false });
});
