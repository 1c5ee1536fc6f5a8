import { fromJson, toInt, toObject, toText } from "../../base/read";
import { Session } from "../../base/session/Session";
import { engine } from "./engine";
import { emitChannelEvent, isKicked } from "./happenings";
import { ownMessages } from "./ownMessages";

type Map = Record<string, unknown>;

/** Of the phone, or of a connection: these pass while nobody knows whose messages the engine tells of. */
const passing = ["onConnectionStatusChanged", "EVENT_CONNECTION_STATUS_ONCHANGED", "onRecordDurationChanged"];
const arriving = ["onReceived", "RongIMClient.OnReceiveMessageListener.onReceived"];

/** Whether the user's own messages hold it. Of commands, which none hold, only account data names its user. */
async function isOwn(message: Map) {
  if (message.objectName === "RC:CmdMsg") {
    const { name, data } = toObject(message.content);
    return name === "sync" && toInt(toObject(fromJson(toText(data))).uid) === Session.uid;
  }
  const stored = toObject(await engine.ask("getMessage", { messageId: message.messageId }));
  return ["messageUId", "senderUserId", "sentTime"].every((field) => toText(stored[field]) === toText(message[field]));
}

async function hearOnceKnown(event: Map) {
  await ownMessages.areOpened();
  if (await isOwn(toObject(toObject(event.message).message))) emitChannelEvent(event);
}

/**
 * Hears what the engine tells of its user, and nothing of the account before. While it changes over from one to the other,
 * messages wait until his own are open.
 */
export function forwardOwnMessages(told: unknown) {
  const event = toObject(told);
  const type = toText(event.type);
  const { spokenOf } = ownMessages;
  if (spokenOf === "user") emitChannelEvent(event);
  else if (spokenOf === "another") return;
  else if (arriving.includes(type))
    hearOnceKnown(event).catch(() => {}); // he has left, or it is not there
  else if (passing.includes(type) && !isKicked(event.message)) emitChannelEvent(event);
}
