import type { RoomChatMessage } from "../../../wire/room";
import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { keepLine, mostLines } from "./kept";
import { lineOf, type Room, type StoredRoomLine } from "./Room";
import { tellAll } from "./tell";

/** Of two who are apart neither reads what the other one writes. What has a type belongs to the room, and a turn to its game. */
export const mayRead = (uid: number, { user, extra, turn }: Omit<RoomChatMessage, "messageId">) =>
  !user || "type" in extra || turn === 1 || !accountRelations.isEitherBlocked(uid, Number(user.id));

/** A line for everybody in the room, its writer included. Without a writer the room itself speaks. */
export function sayInRoom(room: Room, content: string, extra: Record<string, unknown> = {}, who?: Account) {
  const line: StoredRoomLine = { content, extra, messageId: (room.lines.at(-1)?.messageId ?? 0) + 1 };
  if (who) line.user = { id: `${who.uid}`, name: who.name, portraitUri: who.icon };
  if (who && room.play?.isTurnOf?.(who.uid)) line.turn = 1;
  room.lines.push(line);
  room.lines.splice(0, room.lines.length - mostLines);
  keepLine(room, line);
  tellAll(room, lineOf(line), (uid) => mayRead(uid, line));
}

/** A rule that surprises is told where it shows. */
export const sayRuleInRoom = (room: Room, content: string) => sayInRoom(room, content, { type: "system" });

const moves = rateLimit(5, 60_000);

/** Whether the room tells once more that somebody comes or goes. Who does nothing else would push out what all others say. */
export function announcesVisit({ config }: Room, uid: number): boolean {
  const mover = `${uid} ${config.rid}`;
  if (moves.isOver(mover)) return false;
  moves.count(mover);
  return true;
}

const largestDrawing = 200_000;

/** A whole drawing, in place of the one before, if the game takes it from him. Nobody reads it who comes later. */
export function drawInRoom(room: Room, who: Account, image: unknown) {
  if (typeof image !== "string" || image.length > largestDrawing) throw new Refusal("画面太复杂了，请撤销几笔");
  if (!room.play?.takesDrawing?.(who, image)) return;
  const { uid, name, icon } = who;
  const user = { id: `${uid}`, name, portraitUri: icon };
  tellAll(room, { content: "", extra: { type: "Guess", subType: "image", image }, user, messageId: "" });
}

/** What somebody writes goes into the chat, unless the game takes it for itself. */
export function submitRoomLine(room: Room, who: Account, text: string, extra?: Record<string, unknown>) {
  if (!room.play?.takesLine?.(who, text, !!extra?.emote)) sayInRoom(room, text, extra, who);
}
