/*
 * Tests what `ChatInputModel` does with its text while a message is on its way, and when it notes
 * a step back. The fake `sendMessage` returns promises that the tests settle by hand, which leaves
 * time to write in between. Unsent text outlives a model, so each test has a room id of its own.
 */
import { expect, test, vi } from "vitest";
import { ChatInputModel } from "./ChatInputModel";

vi.mock("../ownBadgesIn", () => ({ ownBadgesIn: () => ({}) }));
const showError = vi.hoisted(() => vi.fn());
vi.mock("../../../../kit/dialogs/Toast", () => ({ showError }));
const noteBack = vi.hoisted(() => vi.fn());
vi.mock(import("../../../../toolkit/pressable"), async (load) => ({ ...(await load()), noteBack }));

test("text written while a message is being sent stays, and a message that failed comes back before it", async () => {
  // One entry for each call, in order: `sent[1]` settles the second message.
  const sent: { text: string; done(): void; fail(error: Error): void }[] = [];
  const sendMessage = (text: string) => new Promise<void>((done, fail) => sent.push({ text, done, fail }));
  const close = vi.fn();
  const open = () => new ChatInputModel({ rid: 7, purview: "normal", chat: { sendMessage } } as never, close);
  const model = open();
  model.write("大家好，");
  const first = model.send();
  expect(model.text).toBe("");
  model.write("我是阿柚");
  sent[0]?.fail(new Error("稍后"));
  await first;
  expect([model.text, close.mock.calls.length, showError.mock.calls.length]).toEqual(["大家好，我是阿柚", 0, 1]);

  const second = model.send();
  model.write("今晚");
  sent[1]?.done();
  await second;
  // The message went out, but "今晚" was written meanwhile, so the field stays open.
  expect([model.text, close.mock.calls.length]).toEqual(["今晚", 0]);
  const third = model.send();
  sent[2]?.done();
  await third;
  expect([sent.map(({ text }) => text), close.mock.calls.length]).toEqual([["大家好，", "大家好，我是阿柚", "今晚"], 1]);

  model.write("晚安");
  const last = model.send();
  // Has the same account and room as `model`, and so the same text: what the old model restores
  // appears here.
  const next = open(); // a touch beside the first field has closed it
  next.write("各位");
  sent[3]?.fail(new Error("稍后"));
  await last;
  expect(next.text).toBe("晚安各位");
});

test("the late response to a message does not mark newer taps as steps back", async () => {
  let arrive = () => {};
  const sendMessage = () => new Promise<void>((done) => (arrive = done));
  const model = new ChatInputModel({ rid: 8, purview: "normal", chat: { sendMessage } } as never, () => {});
  model.write("晚安");
  // Drops the calls that the first test left in the shared mock.
  noteBack.mockClear();
  const sent = model.send();
  expect(noteBack).toHaveBeenCalledTimes(1);
  arrive();
  await sent;
  expect(noteBack).toHaveBeenCalledTimes(1);
});
