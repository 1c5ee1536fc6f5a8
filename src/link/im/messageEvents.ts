import type { CommandName } from "../../../wire/im";
import { eventCenter } from "../../base/events";
import { fromJson, toInt, toObject, toText } from "../../base/read";
import { Session } from "../../base/session/Session";
import { forgetToken, login } from "./login";
import { textOfSendError } from "./textOfSendError";

type Map = Record<string, unknown>;
interface Received {
  messageId: number;
  /** How many messages of the same batch are still to come. */
  left: number;
  message: Map;
}

declare module "../../base/events" {
  interface EventMap {
    "im.unread.changed": Map;
    "im.message.received": Received;
    /** The service asks this client to do something. */
    "im.cmd": { name: CommandName; data: unknown; left: number; message: Map };
    /** `left`: how many of the same batch are still to come; 0 for the user's own messages. */
    "im.message.sent": { messageId: number; left: number };
    "im.message.send.fail": { messageId: number; errCode: number; errMessage: string };
    "im.message.send.image.added": number;
    "im.message.send.image.progress": unknown;
    "im.message.send.image.success": number;
    "im.conn.changed": unknown;
    "im.message.read.receipt.received": Map;
    /** Older messages, from before this device's first login, have arrived. */
    "im.past.received": undefined;
    "im.message.record.duration.changed": string;
    "im.message.recall": Map;
    "im.unread.clearall": 0;
  }
}

const heard = new Set<string>();

/** Whether a message was received before. Some engines deliver one twice, which would repeat its effects. */
function isHeard({ messageUId }: Map) {
  const id = toText(messageUId) && `${Session.uid}.${messageUId}`;
  const isKnown = heard.has(id);
  if (id) heard.add(id);
  return isKnown;
}

function receive({ message: given, left: rest }: Map) {
  const message = toObject(given);
  const left = toInt(rest);
  if (!("content" in message) || isHeard(message)) return;
  if (message.objectName !== "RC:CmdMsg") {
    return eventCenter.emit("im.message.received", { messageId: toInt(message.messageId), left, message });
  }
  const { name, data: text } = toObject(message.content);
  const data = fromJson(toText(text));
  if (data === undefined) return console.warn("A command that cannot be read", name);
  // safe to cast, as unknown commands have no listeners
  eventCenter.emit("im.cmd", { name: toText(name) as CommandName, data, left, message });
}

/** Whether the account has logged in on another device. */
export const isKicked = (status: unknown) => status === 6 || status === "ConnectionsStatus.KICKED_OFFLINE_BY_OTHER_CLIENT";
const tokenIsUnknown = 31004;

function changeStatus(status: unknown) {
  eventCenter.emit("im.conn.changed", status);
  if (isKicked(status)) Session.logout();
  if (status !== tokenIsUnknown) return;
  forgetToken();
  login();
}

const acts: Record<string, (message: unknown) => void> = {
  onReceived(message) {
    eventCenter.emit("im.unread.changed", toObject(message));
    receive(toObject(message));
  },
  msgSendOk: (id) => eventCenter.emit("im.message.sent", { messageId: toInt(id), left: 0 }),
  msgSendFailed(message) {
    const { messageId, errCode } = toObject(message);
    const code = toInt(errCode);
    eventCenter.emit("im.message.send.fail", { messageId: toInt(messageId), errCode: code, errMessage: textOfSendError(code) });
  },
  "sendImageMessage.onProgress": (progress) => eventCenter.emit("im.message.send.image.progress", progress),
  "sendImageMessage.onSuccess": (message) =>
    eventCenter.emit("im.message.send.image.success", toInt(toObject(message).messageId)),
  onConnectionStatusChanged: changeStatus,
  EVENT_READ_RECEIPT_RECEIVED: (message) => eventCenter.emit("im.message.read.receipt.received", toObject(message)),
  onPastReceived: () => eventCenter.emit("im.past.received"),
  onRecordDurationChanged: (seconds) => eventCenter.emit("im.message.record.duration.changed", toText(seconds)),
  onMessageRecalled: (message) => eventCenter.emit("im.message.recall", toObject(message)),
};
// the same events by their names on other platforms
acts["RongIMClient.OnReceiveMessageListener.onReceived"] = acts.onReceived as (message: unknown) => void;
acts.EVENT_CONNECTION_STATUS_ONCHANGED = changeStatus;

/** Turns an event of the messaging channel into one of the app. */
export function emitChannelEvent(event: unknown) {
  const happening = toObject(event);
  if (!("message" in happening)) return;
  const type = toText(happening.type);
  if (Object.hasOwn(acts, type)) acts[type]?.(happening.message);
}
