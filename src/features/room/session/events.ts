import type { Untrusted } from "../../../../wire/replies";
import type { RoomPushes } from "../../../../wire/room";
import type { PartyGame } from "../../../../wire/roomKinds";
import type { RoomMessage } from "./RoomMessage";

declare module "../../../base/events" {
  interface EventMap {
    /** The room has accepted the user for the first time. His voice is not connected yet. */
    "room.joined": undefined;
    /** Shows the user's bag in the room, because there is something new in it. */
    "BagPannel.Open": undefined;
  }
}

/** Events that the service pushes, by its names: "Action.room.box.notice". */
export type RoomPushEvents = { [Name in keyof RoomPushes as `Action.${Name}`]: Untrusted<RoomPushes[Name]> };

/** The operations of games: "game.guess.draw" arrives as "room.game.guess", with all its fields. */
type GameEvents = Record<`room.game.${"end" | PartyGame}`, Record<string, unknown>>;

/** One-time events of a room. Changes of its state have none, because it is observable. */
export interface RoomEvents extends RoomPushEvents, GameEvents {
  /** The connection to the room is there, for the first time or again. */
  "room.line": undefined;
  /** The connection was lost. */
  "room.lost": undefined;
  "room.joined": undefined;
  /** A message of the chat, from the service or from this client itself. */
  "room.message": RoomMessage;
  /** The boss has left his seat. Carries the uid of the host who served him. */
  "room.quite.from.boss": number;
  "Room.ClearMessage": undefined;
}
