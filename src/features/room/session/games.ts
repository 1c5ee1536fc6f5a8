import type { ComponentType } from "react";
import { R } from "../../../base/R";
import type { MenuItem } from "../../../kit/dialogs/showMenu";
import { anySignal } from "../../../toolkit/signals";
import type { ChatRoomData } from "./ChatRoomData";
import type { RoomMessage } from "./RoomMessage";
import type { RoomPosition } from "./records";

/** A round button of the bar below the chat. Without a picture its label stands in it. */
export interface RoomBarButton extends MenuItem {
  picture?: string;
  /** A second tap turns it back, however quick: it stays the same button under another name. */
  isSwitch?: boolean;
  /** What it is filled with: a colour of the theme. Most are only a paler night. */
  ground?: "brand" | "rose" | "page" | undefined;
  /** What the user's turn waits for: longer than the others, to be hit while he speaks. */
  isMain?: boolean;
  /** How many wait for what it offers. */
  count?: number | undefined;
  /** Why it does nothing now; an empty text says nothing. */
  refusal?: string | undefined;
}

/** A game as its room knows it: its model. Whatever it answers is observed. */
export interface RoomGame {
  /** Players keep their seats, and are asked before they leave. */
  readonly isRunning: boolean;
  /** The user leads it, as whoever has its first seat does. */
  readonly isAdmin?: boolean;
  /** Players may be called in. Without a word of the game: while it does not run. */
  readonly takesPlayers?: boolean;
  /** The help page that explains it. */
  readonly rules?: string;
  /** Why the user may not write now: he would give something away. */
  readonly silence?: string | undefined;
  /** Listeners may stay while it is played in a private room. */
  readonly hasAudience?: boolean;
  /** Its view takes the whole page: no header, chat or bar of the room. */
  readonly fillsPage?: boolean;
  /** It cannot go on unseen: closing the page leaves the room. */
  readonly endsWithPage?: boolean;
  /** Asked when the user wants to close the page. */
  mayLeave?(): boolean | Promise<boolean>;
  /** Closes what lies open over the page. */
  closesFirst?(): (() => void) | undefined;
  /** True while it is the user's turn, which opens his microphone and closes it; false silences him, undefined leaves it to his seat. */
  mayTalk?(seat: RoomPosition): boolean | undefined;
  /** The left side of the bar. `usual` is what a room without a game has there, to keep, change or leave out. */
  controls?(usual: RoomBarButton[]): RoomBarButton[];
  seatMenu?(seat: RoomPosition, usual: MenuItem[]): MenuItem[];
  /** What the service wants to know of the user's lines. */
  lineExtra?(): object;
}

interface Chunk<Game extends RoomGame> {
  /** `life` lasts until the room no longer names the game or the user leaves: it outlives the page. */
  open(room: ChatRoomData, life: AbortSignal): Game;
  /** Stands in place of the host and the seats. */
  View: ComponentType<{ model: Game }>;
  /** Draws the lines whose type is the game's name. */
  Line?: ComponentType<{ message: RoomMessage }>;
}

const loads = new Map<string, () => Promise<Chunk<RoomGame>>>();
const chunks = new Map<string, Chunk<RoomGame>>();

/** A game that rooms can have, by the name that their configuration gives it. */
export function registerGame<Game extends RoomGame>(name: string, load: () => Promise<Chunk<Game>>) {
  if (loads.has(name)) throw new Error(`Two games are called ${name}`);
  loads.set(name, load as unknown as () => Promise<Chunk<RoomGame>>); // a view only ever draws the model of its own chunk
}

/** False while a game's code is still to come. Until then its room must not be shown: it would open microphones. */
export const isGameReady = (name: string) => chunks.has(name) || !loads.has(name);

export async function loadGame(name: string) {
  const load = loads.get(name);
  if (!load || chunks.has(name)) return;
  const chunk = await load().catch((error) => {
    console.warn("A game does not load", error);
    throw new Error(R.string("network_unavailable"));
  });
  chunks.set(name, chunk);
}

/** A game from the moment when its room names it. */
export class GameInstance {
  readonly model: RoomGame;
  readonly View: ComponentType<{ model: RoomGame }>;
  readonly Line: Chunk<RoomGame>["Line"];
  readonly #end = new AbortController();

  constructor(
    readonly name: string,
    { open, View, Line }: Chunk<RoomGame>,
    room: ChatRoomData,
  ) {
    this.View = View;
    this.Line = Line;
    this.model = open(room, anySignal(room.life, this.#end.signal));
  }

  end = () => this.#end.abort();
}

/** Nothing in an ordinary room. */
export function beginGame(name: string, room: ChatRoomData) {
  const chunk = chunks.get(name);
  return chunk && new GameInstance(name, chunk, room);
}
