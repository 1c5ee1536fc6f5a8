import type { RoomOperation, Seat } from "../../../wire/room";
import type { PartyGame } from "../../../wire/roomKinds";
import type { Account } from "../../world/accounts";
import { afterCommit, onRollback } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { changeRoom } from "./changeRoom";
import { type Room, setSeatCount } from "./Room";

/** A game that runs in one room. Methods with a `uid` return what this user may know. */
export interface ActiveGame {
  /** The game's own fields in the room's configuration. `isEntry`: with all that a new visitor has missed. */
  config(uid: number, isEntry?: boolean): object;
  /** The game's own fields of a seat. */
  seat(seat: Seat, uid: number): object;
  /** The message about the running phase for one user. `isBack`: after a reconnect, when it is sent with the state. */
  phaseMessage?(uid: number, isBack?: boolean): RoomOperation | undefined;
  /** Whether the user only watches. All watchers are sent the same, so that a crowd costs no more than one. */
  isWatching?(uid: number): boolean;
  /** Number of seats that the game needs, whatever the room had before. */
  readonly seats?: number;
  /** The listeners of the user on this seat: all, nobody or some users. If undefined, the seat's mute decides. */
  hears?(seat: Seat): boolean | ReadonlySet<number> | undefined;
  /** The seat for a user who asks for this position, -1 for any. Refuses while nobody may join. */
  seatFor?(uid: number, position: number): number;
  /** Called when a user has left his seat, within the change of the room that is then sent to all. */
  left?(uid: number): void;
  /** Whether the game keeps a message out of the chat, such as a right guess. The text of an emote is never shown. */
  takesLine?(who: Account, text: string, isEmote?: boolean): boolean;
  /** Why the user may neither speak, write nor give visible gifts now: he could use them to point at others. */
  silenceOf?(uid: number): string | undefined;
  /** Whether a message from the user is now his move in the game, so that all players must be able to read it. */
  isTurnOf?(uid: number): boolean;
  /** Whether a name with this text would reveal the user's secret. Without `text`: whether a new picture could. */
  tells?(who: Account, text?: string): boolean;
  /** Whether the user's rank in the game lets him mute others. */
  mayForbid?(uid: number): boolean;
  /** Whether the game accepts a drawing from the user now. Otherwise it is sent to nobody. */
  takesDrawing?(who: Account, image: string): boolean;
  /** The current mode of the game. Managers choose it in the room's settings. */
  readonly mode?: number;
  chooseMode?(mode: number): void;
  /** Called when an error has undone changes of the room and of the game's state. The game sets its timers again. */
  restored?(): void;
  /** Whether visitors without a seat may stay in a private room. */
  hasAudience?: boolean;
  /** Whether a game is running, which nobody else may join. */
  readonly isRunning?: boolean;
}
/** Creates the game in a room. `life` is aborted when the game ends, and with it its timers. */
type Begin = (room: Room, life: AbortSignal) => ActiveGame;

const plays = new Map<string, Begin>();
/** Called with the name of each game that is registered, because rooms may exist before their game. */
export const gameRegistrationHooks: ((name: string) => void)[] = [];
const ends = new WeakMap<Room, AbortController>();

/** Makes a game available to rooms. A room whose `type` is its name has it from the start. */
export function registerRoomGame(name: PartyGame, begin: Begin) {
  if (plays.has(name)) throw new Error(`Two games are called ${name}`);
  plays.set(name, begin);
  for (const listener of gameRegistrationHooks) listener(name);
}

export const isRegisteredGame = (name: string) => plays.has(name);

/** The room's game for requests that only this kind of game handles. Refuses if the room has no such game. */
export function requireGame<Own extends ActiveGame>(room: Room | undefined, kind: new (...args: never[]) => Own): Own {
  if (!(room?.play instanceof kind)) throw new Refusal("房间里没有这个游戏");
  return room.play;
}

/** Starts a game from the beginning. A name that no game has only ends the running one. */
export function startRoomGame(room: Room, name: string, alsoEdit?: () => void) {
  room.table = undefined;
  resumeGame(room, name, alsoEdit);
}

/** Continues a game with its stored state, as after a restart. */
export function resumeGame(room: Room, name = room.game || room.config.type, alsoEdit?: () => void) {
  const begin = plays.get(name);
  if (!begin && !room.play) return;
  changeRoom(room, () => {
    const last = ends.get(room);
    const end = new AbortController();
    ends.set(room, end);
    afterCommit(() => last?.abort());
    onRollback(() => {
      end.abort();
      if (last) ends.set(room, last);
    });
    room.game = begin ? name : "";
    const had = room.play?.seats;
    room.play = undefined;
    room.play = begin?.(room, end.signal);
    const seats = room.play?.seats ?? (had && (room.config.nine ? 9 : 8));
    if (seats) setSeatCount(room, seats);
    alsoEdit?.();
  });
}
