import { guessLines } from "../../../../wire/guess";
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

/** A line of a room's chat. `extra` holds whatever its writers add: badges, an emote, a gift. */
export interface RoomMessage {
  type: (typeof messageTypes)[number];
  message: string;
  /** Later lines have higher ones. 0: it has none. */
  messageId?: bigint;
  extra: Record<string, unknown>;
  /** None for lines that this client made itself. */
  user?: { uid: number; name: string; portraitUri: string };
}

/** Undefined for what is no line. */
export function toMessage(frame: Record<string, unknown>): RoomMessage | undefined {
  const extra = typeof frame.extra === "string" ? fromJson(frame.extra) : frame.extra;
  if (typeof extra !== "object" || !extra) return undefined;
  if (typeof (frame.content ?? "") !== "string") return undefined; // drawings, gifts and welcomes may come without words
  const { id, name, portraitUri } = toObject(frame.user);
  const uid = toInt(id);
  const { type } = toObject(extra);
  return {
    type: toName(messageTypes, type, type && !uid ? "system" : "message"), // a game's own lines outlive it
    message: toText(frame.content),
    messageId: BigInt(toSerial(frame.messageId)),
    extra: toObject(extra),
    user: { uid, name: toText(name), portraitUri: toText(portraitUri) },
  };
}

/** It belongs on the board of the drawing game. */
export const isDrawingMessage = ({ extra }: Pick<RoomMessage, "extra">) => oneOf(guessLines, extra.subType) === "image";

/** An emote plays on its sender's seat and never becomes a line. */
export const isSeatEmote = ({ extra }: RoomMessage) => toInt(extra.emote_position) > 0 && toInt(extra.emote_sender) > 0;
