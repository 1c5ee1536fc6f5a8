import { guessMessageTypes } from "../../../../wire/guess";
import { fromJson, oneOf, toInt, toObject, toSerial, toText } from "../../../base/read";
import { toName } from "./records";

const messageTypes = [
  "message",
  "notify",
  "system",
  "package",
  "box",
  "local",
  "closenotify",
  "guess",
  "wolf",
  "match",
  "piece",
] as const;

/** A message in a room's chat. `extra`: what its sender adds, such as badges, an emote or a gift. */
export interface RoomMessage {
  type: (typeof messageTypes)[number];
  message: string;
  /** Later messages have higher ids. 0: none. */
  messageId?: bigint;
  extra: Record<string, unknown>;
  /** Undefined for messages that this client has made itself. */
  user?: { uid: number; name: string; portraitUri: string };
}

/** Reads a message. Undefined if the frame contains none. */
export function toMessage(frame: Record<string, unknown>): RoomMessage | undefined {
  const extra = typeof frame.extra === "string" ? fromJson(frame.extra) : frame.extra;
  if (typeof extra !== "object" || !extra) return undefined;
  if (typeof (frame.content ?? "") !== "string") return undefined; // drawings, gifts and welcomes may come without a text
  const { id, name, portraitUri } = toObject(frame.user);
  const uid = toInt(id);
  const { type } = toObject(extra);
  return {
    // messages of a game that no longer exists are shown as system messages
    type: toName(messageTypes, type, type && !uid ? "system" : "message"),
    message: toText(frame.content),
    messageId: BigInt(toSerial(frame.messageId)),
    extra: toObject(extra),
    user: { uid, name: toText(name), portraitUri: toText(portraitUri) },
  };
}

/** Whether a message is a drawing, for the board of the drawing game. */
export const isDrawingMessage = ({ extra }: Pick<RoomMessage, "extra">) => oneOf(guessMessageTypes, extra.subType) === "image";

/** Whether a message is an emote that plays on its sender's seat, and never appears in the chat. */
export const isSeatEmote = ({ extra }: RoomMessage) => toInt(extra.emote_position) > 0 && toInt(extra.emote_sender) > 0;
