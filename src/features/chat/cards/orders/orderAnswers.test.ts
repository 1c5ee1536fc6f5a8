import { expect, test, vi } from "vitest";
import { Config } from "../../../../base/phone/Config";
import type { MessageContent } from "../../../../link/im/MessageContent";
import { saveMessageAnswer } from "../../../../link/im/saveMessageAnswer";
import { answerOrderRequest, currentOrderAnswer, refreshOrderState } from "./orderAnswers";

await Config.init();
let state = "service_god";
vi.mock("../../../../kit/orders/ordersApi", () => ({
  updateOrderState: async (_: number, state: string) => state,
  loadOrder: async () => ({ state }),
}));
vi.mock("../../../../link/im/saveMessageAnswer", () => ({ saveMessageAnswer: vi.fn() }));

const question = (sentTime: number) => ({ messageId: sentTime, messageDirection: "RECEIVE", sentTime }) as MessageContent;
const asked = { ok: false, result: 1 };

test("a companion who was refused may ask again, and gets a new answer", async () => {
  const [first, again] = [question(1000), question(2000)];
  await answerOrderRequest(first, "7", false);
  expect(currentOrderAnswer("7", first)).toEqual({ ok: false, result: 2 });
  state = "service_reject"; // this state belongs to the first request
  await refreshOrderState("7");
  expect(currentOrderAnswer("7", again)).toEqual(asked);
  vi.resetModules(); // the same after a restart
  const anew = await import("./orderAnswers");
  await (await import("../../../../base/phone/Config")).Config.init();
  await anew.refreshOrderState("7");
  expect(anew.currentOrderAnswer("7", again)).toEqual(asked);
  await answerOrderRequest(again, "7", true);
  expect(currentOrderAnswer("7", again)).toEqual({ ok: true, result: 2 });
});

test("a request to begin follows its order's state until the buyer answers, and only his answer is stored", async () => {
  vi.mocked(saveMessageAnswer).mockClear();
  const learnt = [];
  for (const now of ["accept", "service_god", "service_reject", "service_accept", "service_complete"]) {
    state = now;
    const order = `${100n + BigInt(learnt.length)}` as const;
    await refreshOrderState(order);
    const { result, ok } = currentOrderAnswer(order, question(1000));
    learnt.push(`${now} ${result} ${ok}`);
  }
  expect(learnt).toEqual([
    "accept 1 false", // the state is older than the request
    "service_god 1 false",
    "service_reject 2 false",
    "service_accept 2 true",
    "service_complete 0 false",
  ]);
  expect(saveMessageAnswer).not.toHaveBeenCalled();
  await answerOrderRequest(question(1000), "9", true);
  expect(saveMessageAnswer).toHaveBeenCalledExactlyOnceWith(1000, { ok: true, result: 2 });
});
