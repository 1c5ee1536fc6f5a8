import { fromJson, toInt, toObject, toText } from "../../base/read";
import { Session } from "../../base/session/Session";
import { engine } from "./engine";
import { emitChannelEvent, isKicked } from "./messageEvents";
import { ownMessages } from "./ownMessages";

type Map = Record<string, unknown>;

/** Events about the phone or the connection, forwarded even while it is uncertain whose messages are open. */
const passing = ["onConnectionStatusChanged", "EVENT_CONNECTION_STATUS_ONCHANGED", "onRecordDurationChanged"];
const arriving = ["onReceived", "RongIMClient.OnReceiveMessageListener.onReceived"];

/** Whether a message is the user's: stored among his own, or the command "sync" with his id. */
async function isOwn(message: Map) {
  if (message.objectName === "RC:CmdMsg") {
    const { name, data } = toObject(message.content);
    return name === "sync" && toInt(toObject(fromJson(toText(data))).uid) === Session.uid;
  }
  const stored = toObject(await engine.ask("getMessage", { messageId: toInt(message.messageId) }));
  return ["messageUId", "senderUserId", "sentTime"].every((field) => toText(stored[field]) === toText(message[field]));
}

async function hearOnceKnown(event: Map) {
  await ownMessages.areOpened();
  if (await isOwn(toObject(toObject(event.message).message))) emitChannelEvent(event);
}

/** Forwards the engine's events about this user, not the previous one. Messages wait until his are open. */
export function relayEngineEvent(told: unknown) {
  const event = toObject(told);
  const type = toText(event.type);
  const { spokenOf } = ownMessages;
  if (spokenOf === "user") emitChannelEvent(event);
  else if (spokenOf === "another") return;
  else if (arriving.includes(type))
    hearOnceKnown(event).catch(() => {}); // fails if the user has logged out, or if the message is not stored
  else if (passing.includes(type) && !isKicked(event.message)) emitChannelEvent(event);
}
