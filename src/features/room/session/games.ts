import type { ComponentType } from "react";
import type { ChatRoomData } from "./ChatRoomData";
import type { MessageContent } from "./MessageContent";
import type { RoomPosition } from "./records";

/** Something that a bar or a menu offers now: what is not possible now is not in its list. */
export interface RoomCommand {
  text: string;
  picture?: string;
  run(): unknown;
}

/** A round button of the bar below the chat. Without a picture its text stands in it. */
export interface RoomControl extends RoomCommand {
  /** What it is filled with: a colour of the theme. Most are only a paler night. */
  ground?: "brand" | "rose" | "page" | undefined;
  /** How many wait for what it offers. */
  count?: number | undefined;
  /** Why it does nothing now; an empty text says nothing. */
  refusal?: string | undefined;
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
  /** The left side of the bar. `usual` is what a room without a game has there, to keep, change or leave out. */
  controls?(room: ChatRoomData, usual: RoomControl[]): RoomControl[];
  /** False while the user may not write, since he would give something away. */
  mayWrite?(room: ChatRoomData): boolean;
  /** What the service wants to know of the user's lines. */
  lineExtra?(room: ChatRoomData): object;
  seatMenu?(room: ChatRoomData, seat: RoomPosition): RoomCommand[];
  /** Draws the lines that the game itself writes. */
  Line?: ComponentType<{ message: MessageContent }>;
  Board?: ComponentType<{ room: ChatRoomData }>;
  Seats?: ComponentType<{ room: ChatRoomData }>;
}

const games = new Map<string, RoomGame>();

/** Called in the `register.ts` of the game's own feature. */
export function registerGame(game: RoomGame) {
  games.set(game.name, game);
}

export const gameCalled = (name: string | undefined) => (name ? games.get(name) : undefined);
