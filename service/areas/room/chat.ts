import type { RoomChatMessage } from "../../../wire/room";
import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { onRollback } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { maxStoredLines, saveRoomLine } from "./kept";
import { chatMessageOf, type Room, type StoredRoomLine } from "./Room";
import { tellAll } from "./tell";

/**
 * Whether a user may read a message. Users who block each other only read each other's turns in a game, and messages with a
 * type, which are the room's.
 */
export const mayRead = (uid: number, { user, extra, turn }: Omit<RoomChatMessage, "messageId">) =>
  !user || "type" in extra || turn === 1 || !accountRelations.isEitherBlocked(uid, Number(user.id));

/** Sends a chat message to all in the room, its sender included. Without a sender it is the room's own. */
export function sayInRoom(room: Room, content: string, extra: Record<string, unknown> = {}, who?: Account) {
  const line: StoredRoomLine = { content, extra, messageId: (room.lines.at(-1)?.messageId ?? 0) + 1 };
  if (who) line.user = { id: `${who.uid}`, name: who.name, portraitUri: who.icon };
  if (who && room.play?.isTurnOf?.(who.uid)) line.turn = 1;
  const { lines } = room;
  onRollback(() => void (room.lines = lines));
  room.lines = [...lines, line].slice(-maxStoredLines);
  saveRoomLine(room, line);
  tellAll(room, chatMessageOf(line), (uid) => mayRead(uid, line));
}

/** Explains a surprising rule in the chat, at the moment when it takes effect. */
export const sayRuleInRoom = (room: Room, content: string) => sayInRoom(room, content, { type: "system" });

const moves = rateLimit(5, 60_000);

/** Whether the chat announces that a user comes or goes. Limited, so that he cannot push out all other messages. */
export function takeVisitAnnouncement({ config }: Room, uid: number): boolean {
  const mover = `${uid} ${config.rid}`;
  if (moves.isOver(mover)) return false;
  moves.count(mover);
  return true;
}

const maxDrawingLength = 200_000;

/** Sends a whole drawing in place of the one before, if the game accepts it. Not stored for later visitors. */
export function drawInRoom(room: Room, who: Account, image: unknown) {
  if (typeof image !== "string" || image.length > maxDrawingLength) throw new Refusal("画面太复杂了，请撤销几笔");
  if (!room.play?.takesDrawing?.(who, image)) return;
  const { uid, name, icon } = who;
  const user = { id: `${uid}`, name, portraitUri: icon };
  tellAll(room, { content: "", extra: { type: "Guess", subType: "image", image }, user, messageId: "" });
}

/** Sends a user's message to the chat, unless the game takes it. */
export function submitRoomLine(room: Room, who: Account, text: string, extra?: Record<string, unknown>) {
  if (!room.play?.takesLine?.(who, text, !!extra?.emote)) sayInRoom(room, text, extra, who);
}
