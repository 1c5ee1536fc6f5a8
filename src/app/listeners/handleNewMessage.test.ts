import { beforeEach, expect, test, vi } from "vitest";
import { registerManager } from "../../base/managers";
import { AudioPlayHelper } from "../../base/media/AudioPlayHelper";
import { Config } from "../../base/phone/Config";
import { ask } from "../../base/requests/ask";
import { Session } from "../../base/session/Session";
import { MessageContent } from "../../link/im/MessageContent";
import { handleNewMessage } from "./handleNewMessage";

vi.mock("../../base/requests/ask", () => ({ ask: vi.fn() }));
const openPhoneScreen = vi.fn();
registerManager("main", { openPhoneScreen });
await Config.init();
await Session.setValues({ uid: 5, token: "t" });

beforeEach(() => {
  vi.mocked(ask).mockReset().mockResolvedValue(undefined);
  openPhoneScreen.mockReset();
});

const call = (facts: Partial<MessageContent> = {}) =>
  Object.assign(new MessageContent({ type: "text" }), {
    extra: '{"type":"phone","uid":7,"token":"k","channelName":"c"}',
    messageId: 3,
    messageDirection: "RECEIVE",
    senderUserId: "7",
    rawSenderId: "null",
    ...facts,
  });

test("a call rings on any screen", async () => {
  await handleNewMessage(call());
  expect(vi.mocked(ask)).toHaveBeenCalledWith("agora/verify", { form: { channelName: "c" }, tries: 2 });
  const screen = { type: "phone", targetId: 7, token: "k", channelName: "c", messageId: 3, isActive: false };
  expect(openPhoneScreen).toHaveBeenCalledWith(screen);
});

test.each<[string, Partial<MessageContent>, Error | undefined]>([
  ["that names another caller than its sender", { senderUserId: "8" }, undefined],
  ["that the user made on another phone", { messageDirection: "SEND" }, undefined],
  ["that is over", {}, new Error("通话已结束")],
])("a call %s does not ring", async (_, facts, refusal) => {
  if (refusal) vi.mocked(ask).mockRejectedValue(refusal);
  await handleNewMessage(call(facts));
  expect(openPhoneScreen).not.toHaveBeenCalled();
});

test("only the companion hears the sound of a new order", async () => {
  const play = vi.spyOn(AudioPlayHelper, "playAudio").mockResolvedValue(undefined);
  const order = { type: "info", extra: '{"type":"order","id":3,"state":"sent"}' };
  await handleNewMessage(call({ ...order, messageDirection: "SEND" }));
  expect(play).not.toHaveBeenCalled();
  await handleNewMessage(call(order));
  expect(play).toHaveBeenCalledWith("order");
});
