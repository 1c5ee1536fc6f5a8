/*
 * Feeds raw engine events to `relayEngineEvent` and collects in `heard` what comes out of
 * `eventCenter`. `stored` is what the engine finds by message id, and `answer` completes the
 * connection at a chosen moment.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { eventCenter } from "../../base/events";
import { Config, type ConfigKey } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { registerNative } from "../../device/channel";
import { ownMessages } from "./ownMessages";
import { relayEngineEvent } from "./relayEngineEvent";

const [ann, ben] = [5, 6];
/** The messages that the engine has open, by id. */
let stored: Record<number, object> = {};
let answer = (_text: string) => {};
const answered = new Promise<string>((done) => (answer = done));
const connect = () => answered;
registerNative("rongcloud", { methods: { connect, getMessage: ({ messageId }: { messageId: number }) => stored[messageId] } });

const heard: string[] = [];
eventCenter.addPermanentListener("im.message.received", ({ message }) => heard.push(`${message.messageUId}`));
eventCenter.addPermanentListener("im.cmd", ({ name, data }) => heard.push(`${name} ${JSON.stringify(data)}`));
eventCenter.addPermanentListener("im.message.sent", ({ messageId }) => heard.push(`sent ${messageId}`));

/**
 * Sender and time are the same for all, so only `messageUId` tells two messages with one id apart.
 */
const words = (messageId: number, messageUId: string) => ({ messageId, messageUId, senderUserId: "9", sentTime: 1, content: {} });
const command = (name: string, data: object) => ({ objectName: "RC:CmdMsg", content: { name, data: JSON.stringify(data) } });
const receive = (message: object) => relayEngineEvent({ type: "onReceived", message: { message, left: 0 } });

beforeEach(async () => {
  await Config.init();
  // Marks Ann's messages as open without a connection, so her events pass at once.
  await Config.set("im.openFor" as ConfigKey, `${ann}`);
  await Session.setValues({ uid: ann, token: "ann" });
  heard.length = 0;
});

test("while the engine changes accounts, only the new user's messages are forwarded, once they are open", async () => {
  receive(words(1, "to ann"));
  Session.logout();
  await Session.setValues({ uid: ben, token: "ben" });
  // Dropped at once, as `openFor` still names Ann. After `connect` begins, messages wait instead.
  receive(words(2, "late"));
  const opened = ownMessages.connect("ben");
  receive(words(3, "later"));
  receive(words(4, "to ben"));
  // Names no account, so it is dropped even after the messages open; of the two "sync" commands,
  // only Ben's passes.
  receive(command("chat.gift", {}));
  for (const uid of [ann, ben]) receive(command("sync", { uid }));
  relayEngineEvent({ type: "msgSendOk", message: 3 });
  // Status 6 may concern Ann's login; forwarding it would log Ben out.
  relayEngineEvent({ type: "onConnectionStatusChanged", message: 6 });
  expect(heard).toEqual(["to ann"]);
  // Id 3 now belongs to a message with another `messageUId`, so "later" is not taken for Ben's.
  stored = { 3: words(3, "another"), 4: words(4, "to ben") };
  answer("connected");
  await opened;
  await vi.waitFor(() => expect(heard).toHaveLength(3));
  receive(command("chat.gift", {}));
  // Sorted, because "sync" is checked without asking the engine and may overtake the message.
  expect(heard.slice(1).sort()).toEqual(["chat.gift {}", `sync {"uid":${ben}}`, "to ben"]);
  expect(Session.uid).toBe(ben);
});
