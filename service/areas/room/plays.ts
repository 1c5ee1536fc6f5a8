import type { Operation, Seat } from "../../../wire/room";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { changeRoom } from "./changeRoom";
import { type Room, setSeats } from "./Room";

/** A game as it runs in one room. Whoever asks with a number of his own gets what he alone may know. */
export interface ActiveGame {
  /** Keys of the game's own beside the room's configuration. `isEntry`: he has missed what others were told by and by. */
  config(uid: number, isEntry?: boolean): object;
  /** The same for a seat, beside what everybody sees of it. */
  seat(seat: Seat, uid: number): object;
  /** What this person must know of the running phase. It comes with the state when he comes back. */
  phaseMessage?(uid: number, isBack?: boolean): Operation | undefined;
  /** True for who has no part in it. All of them are told the same, so that a crowd costs no more than one. */
  isWatching?(uid: number): boolean;
  /** So many seats belong to it, whatever the room had before. */
  readonly seats?: number;
  /** Decides who is heard, by all or by some; undefined leaves that to the seat. */
  hears?(seat: Seat): boolean | ReadonlySet<number> | undefined;
  /** Where somebody sits who asks for this position, -1 for any. Refuses while nobody may join. */
  seatFor?(uid: number, position: number): number;
  /** Somebody has left his seat. It runs within the change that everybody is then shown. */
  left?(uid: number): void;
  /** True for what must not stand in the chat: a guess that is right would tell the word. The words of an emote nobody reads. */
  takesLine?(who: Account, text: string, isEmote?: boolean): boolean;
  /** Why somebody may neither speak nor write now, nor give what all would see: he could point at others with it. */
  silenceOf?(uid: number): string | undefined;
  /** What somebody writes at this moment is his part in the game: all who play read it. */
  isTurnOf?(uid: number): boolean;
  /** In a name this text would tell all what he alone may know. Without a text he wants to show a picture. */
  tells?(who: Account, text?: string): boolean;
  /** Whose rank in the game lets him rule microphones. */
  mayForbid?(uid: number): boolean;
  /** Whether somebody may draw now. What is not taken reaches nobody. */
  takesDrawing?(who: Account, image: string): boolean;
  /** The one of its modes that is played. Whoever runs the room sets it among the room's settings. */
  readonly mode?: number;
  chooseMode?(mode: number): void;
  /** Listeners may stay in a private room. */
  hasAudience?: boolean;
  /** Nobody else may join now. */
  readonly isRunning?: boolean;
}
/** `life` ends with the game: timers look at it before they act. */
type Begin = (room: Room, life: AbortSignal) => ActiveGame;

const plays = new Map<string, Begin>();
/** Hear of each game once it can be played: a room may be there before its game. */
export const gameRegistrationHooks: ((name: string) => void)[] = [];
const ends = new WeakMap<Room, AbortController>();

/** A game that rooms can have. One whose `type` is its name has it from the start. */
export function registerRoomGame(name: string, begin: Begin) {
  if (plays.has(name)) throw new Error(`Two games are called ${name}`);
  plays.set(name, begin);
  for (const listener of gameRegistrationHooks) listener(name);
}

/** Whether rooms can have it. */
export const isRegisteredGame = (name: string) => plays.has(name);

/** The game of a room, for requests that only this kind of game answers. */
export function gameIn<Own extends ActiveGame>(room: Room | undefined, kind: new (room: Room, life: AbortSignal) => Own): Own {
  if (!(room?.play instanceof kind)) throw new Refusal("房间里没有这个游戏");
  return room.play;
}

/** Begins a game anew. A name that no game has ends the one that runs. */
export function setGame(room: Room, name: string) {
  room.table = undefined;
  resumeGame(room, name);
}

/** After a restart a game goes on with what it remembers. */
export function resumeGame(room: Room, name = room.game || room.config.type) {
  const begin = plays.get(name);
  if (!begin && !room.play) return;
  changeRoom(room, () => {
    ends.get(room)?.abort();
    const end = new AbortController();
    ends.set(room, end);
    room.game = begin ? name : "";
    const had = room.play?.seats;
    room.play = undefined;
    room.play = begin?.(room, end.signal);
    const seats = room.play?.seats ?? (had && (room.config.nine ? 9 : 8));
    if (seats) setSeats(room, seats);
  });
}
