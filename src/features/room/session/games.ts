import type { ComponentType } from "react";
import type { PartyGame } from "../../../../wire/roomKinds";
import type { MenuItem } from "../../../kit/dialogs/showMenu";
import { anySignal } from "../../../toolkit/anySignal";
import type { ChatRoomData } from "./ChatRoomData";
import type { RoomMessage } from "./RoomMessage";
import type { RoomPosition } from "./records";

/** A round button in the bar below the chat. Without a picture it shows its label. */
export interface RoomBarButton extends MenuItem {
  picture?: string;
  /** Whether the button turns something on and off. Its element stays when the label changes, so that a second tap works. */
  isSwitch?: boolean;
  /** The theme colour that fills the button. By default it is only a little paler than the page. */
  ground?: "brand" | "rose" | "page" | undefined;
  /** The main button of the user's turn. Longer than the others, so that he can hit it while he speaks. */
  isMain?: boolean;
  /** How many people wait for what the button offers. */
  count?: number | undefined;
  /** Why the button does nothing now. Empty: it does nothing, and shows no reason. */
  refusal?: string | undefined;
}

/** The model of a game, as its room uses it. All its values are observed. */
export interface RoomGame {
  /** Whether the game runs. Meanwhile players keep their seats, and are asked before they leave. */
  readonly isRunning: boolean;
  /** Whether the user leads the game, as the user on the first seat does. */
  readonly isAdmin?: boolean;
  /** Whether players may be called in. By default: while the game does not run. */
  readonly takesPlayers?: boolean;
  /** The help page with the rules. */
  readonly rules?: string;
  /** Why the user may not write now, as he would give something away. Undefined if he may. */
  readonly silence?: string | undefined;
  /** Why the user may not send emotes now, in a game where they would give something away. */
  readonly emoteRefusal?: string | undefined;
  /** Whether listeners may stay in a private room while the game is played. */
  readonly hasAudience?: boolean;
  /** Whether the view takes the whole page, without the header, the chat and the bar of the room. */
  readonly fillsPage?: boolean;
  /** Whether closing the page leaves the room, because the game cannot go on unseen. */
  readonly endsWithPage?: boolean;
  /** Called when the user wants to close the page. */
  mayLeave?(): boolean | Promise<boolean>;
  /** Returns the function that closes what is open over the page, if anything is. */
  closesFirst?(): (() => void) | undefined;
  /** True: opens the microphone until the turn ends. False: mutes the user. Undefined: as his seat allows. */
  mayTalk?(seat: RoomPosition): boolean | undefined;
  /** The buttons on the left of the bar. `usual`: those without a game, to keep, change or leave out. */
  controls?(usual: RoomBarButton[]): RoomBarButton[];
  seatMenu?(seat: RoomPosition, usual: MenuItem[]): MenuItem[];
  /** Fields that the service needs in the user's chat messages. */
  lineExtra?(): object;
}

interface Chunk<Game extends RoomGame> {
  /** `life` ends when the room no longer names the game or the user leaves. It outlives the page. */
  open(room: ChatRoomData, life: AbortSignal): Game;
  /** Takes the place of the host and the seats. */
  View: ComponentType<{ model: Game }>;
  /** Draws the chat messages whose type is the game's name. */
  Line?: ComponentType<{ message: RoomMessage }>;
}

const loads = new Map<string, () => Promise<Chunk<RoomGame>>>();
const chunks = new Map<string, Chunk<RoomGame>>();

/** Registers a game that rooms can have, by the name in their configuration. */
export function registerGame<Game extends RoomGame>(name: PartyGame, load: () => Promise<Chunk<Game>>) {
  if (loads.has(name)) throw new Error(`Two games are called ${name}`);
  loads.set(name, load as unknown as () => Promise<Chunk<RoomGame>>); // safe cast: a view only draws the model of its own chunk
}

/** False until a game's code has loaded. Without it, the room would open microphones that the game keeps closed. */
export const isGameReady = (name: string) => chunks.has(name) || !loads.has(name);

export async function loadGameChunk(name: string) {
  const load = loads.get(name);
  if (!load || chunks.has(name)) return;
  chunks.set(name, await load());
}

/** A game in its room, from the moment when the room names it. */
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

/** Undefined in a room without a game. */
export function createGameInstance(name: string, room: ChatRoomData) {
  const chunk = chunks.get(name);
  return chunk && new GameInstance(name, chunk, room);
}
