import type { Untrusted } from "../../../../wire/replies";
import type { RoomPushes } from "../../../../wire/room";
import type { RoomMessage } from "./RoomMessage";

declare module "../../../base/events" {
  interface EventMap {
    /** The voice channel lets the user in. */
    "room.joined": undefined;
    /** Something new lies in the user's bag: the room shows it. */
    "BagPannel.Open": undefined;
  }
}

/** By the names that the service gives them: "Action.room.box.notice". */
export type RoomPushEvents = { [Name in keyof RoomPushes as `Action.${Name}`]: Untrusted<RoomPushes[Name]> };

/** "room.game.guess" for an operation "game.guess.draw", with all that was sent with it. */
type GameEvents = Record<`room.game.${"end" | "guess" | "juben" | "under" | "wolf"}`, Record<string, unknown>>;

/** What happens once in a room. Its state is observed: no event tells that it changed. */
export interface RoomEvents extends RoomPushEvents, GameEvents {
  /** The line to the room stands, for the first time or again. */
  "room.line": undefined;
  /** It has broken. */
  "room.lost": undefined;
  "room.joined": undefined;
  /** A line of the chat, from the service or from this client itself. */
  "room.message": RoomMessage;
  /** The boss left his seat; with the uid of the host, who served him. */
  "room.quite.from.boss": number;
  "Room.ClearMessage": undefined;
}
