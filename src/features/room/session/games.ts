import type { ComponentType } from "react";
import type { ChatRoomData } from "./ChatRoomData";
import type { RoomPosition } from "./records";

/** Something that a bar or a menu offers now: what is not possible now is not in its list. */
export interface RoomCommand {
  text: string;
  picture?: string;
  run(): unknown;
}

/** A game as its room knows it. Its state stands in the `data` of the room's configuration and seats. */
export interface RoomGame {
  /** What the room's configuration calls it. */
  name: string;
  /** The help page that explains it. */
  rules?: string;
  isRunning(room: ChatRoomData): boolean;
  /** Opens or silences the user's microphone; undefined leaves that to his seat. */
  mayTalk?(room: ChatRoomData, seat: RoomPosition): boolean | undefined;
  /** Listeners may stay while it is played in a private room. */
  hasAudience?: boolean;
  controls?(room: ChatRoomData): RoomCommand[];
  seatMenu?(room: ChatRoomData, seat: RoomPosition): RoomCommand[];
  Board?: ComponentType<{ room: ChatRoomData }>;
  Seats?: ComponentType<{ room: ChatRoomData }>;
}

const games = new Map<string, RoomGame>();

/** Called in the `register.ts` of the game's own feature. */
export function registerGame(game: RoomGame) {
  games.set(game.name, game);
}

export const gameCalled = (name: string | undefined) => (name ? games.get(name) : undefined);
