import { expect, test, vi } from "vitest";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { decide, verdictOn } from "./orderAnswers";

vi.mock("../../../../kit/orders/ordersApi", () => ({ moveOrder: async (_: number, state: string) => state }));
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
