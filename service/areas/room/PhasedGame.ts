import { type RoomOperation, reconnectGraceMs, type Seat } from "../../../wire/room";
import { type Account, accounts } from "../../world/accounts";
import { now, setWorldTimeout } from "../../world/clock";
import { transaction } from "../../world/kept";
import { presence } from "../../world/presence";
import { Refusal } from "../../world/Refusal";
import type { ActiveGame } from "./activeGames";
import { changeRoom } from "./changeRoom";
import { sayRuleInRoom } from "./chat";
import { seatName } from "./managerLog";
import type { Room } from "./Room";
import { rooms } from "./rooms";
import { returnToSeat } from "./seats";
import { roomEntryHooks } from "./visits";

/** The state of a game, as plain values. Stored with its room, so that the game survives a restart. */
export interface PhasedGameState {
  /** The running phase. In "wait" and "end" no game is running. */
  phase: string;
  /** When the phase ends by itself, in milliseconds. 0: it has no time limit. */
  until: number;
  /** The end that players see. Stays when the phase ends sooner, because phones recognize a phase by it. */
  shown?: number;
  /** The players' uids by seat, 0 where nobody plays. */
  players: number[];
  began?: number;
}

/** Phases that need an entry in `ends`, or else the game would hang in them. */
type Running<State extends PhasedGameState> = Exclude<State["phase"], "wait">;

/** Base class of games that go from phase to phase. Each game adds its rules. */
export abstract class PhasedGame<State extends PhasedGameState> implements ActiveGame {
  readonly state: State;
  /** Called when the time of a phase is over. */
  protected abstract readonly ends: Record<Running<State>, () => void>;
  /** Fields that are kept from one game to the next. Others are reset, so that new players start afresh. */
  protected readonly lasting: readonly (keyof State)[] = [];
  #callOff = () => {};

  /** `fresh` returns the state before the first game. */
  constructor(
    readonly room: Room,
    life: AbortSignal,
    protected readonly fresh: () => State,
  ) {
    this.state = Object.assign(fresh(), room.table);
    room.table = this.state;
    // after a restart, players have at least the reconnect period to come back
    if (this.state.until) this.state.until = Math.max(this.state.until, now() + reconnectGraceMs);
    this.state.shown = Math.max(this.state.shown ?? 0, this.state.until);
    this.state.began ??= now();
    life.addEventListener("abort", () => this.#callOff(), { once: true });
    this.#wait();
  }

  abstract config(uid: number, isEntry?: boolean): object;
  abstract seat(seat: Seat, uid: number): object;
  /** The message about the running phase for one user. None once he has acted, so that he cannot act twice. */
  abstract phaseMessage(uid: number, isBack?: boolean): RoomOperation | undefined;

  get isRunning() {
    return this.state.phase !== "wait" && this.state.phase !== "end";
  }

  /** The player's seat, or -1 for a user who does not play. */
  seatOf = (uid: number) => (uid > 0 ? this.state.players.indexOf(uid) : -1);

  isWatching = (uid: number) => this.seatOf(uid) < 0;

  /** Whether the user has the first seat. He begins the game and may end it. */
  isHost = ({ uid }: Account) => uid > 0 && this.room.list[0]?.uid === uid;

  /** Whether the first seat is free, so that nobody can begin the next game. */
  get isLeaderless() {
    return this.state.phase === "wait" && !this.room.list[0]?.uid;
  }

  /** Whether the player of a seat sits there now. */
  isHere = (position: number) => {
    const player = this.state.players[position] ?? 0;
    return player > 0 && this.room.list[position]?.uid === player;
  };

  /** The uid of the seat's player, or 0 if another user sits there, as may happen after the game. */
  protected playerAt = ({ position, uid }: Seat) => {
    const player = this.state.players[position] ?? 0;
    return uid && uid !== player ? 0 : player;
  };

  /** Name and picture of a player who has left his seat, which still shows him. */
  protected faceOfAbsent({ position, uid }: Seat): Pick<Seat, "name" | "icon"> | undefined {
    const player = uid ? undefined : accounts.get(this.state.players[position] ?? 0);
    return player && { name: player.name, icon: player.icon };
  }

  /** The end of the phase in seconds, to which clients count down. */
  get counter() {
    return Math.floor((this.state.shown ?? 0) / 1000);
  }

  /** Starts a phase and sends it to all, with the changes of `edit`. With 0 seconds it has no time limit. */
  startPhase(phase: State["phase"], seconds: number, edit = () => {}) {
    changeRoom(this.room, () => {
      edit();
      const until = seconds && now() + seconds * 1000;
      Object.assign(this.state, { phase, until, shown: until });
      return (uid) => this.phaseMessage(uid);
    });
    this.#wait();
  }

  /** Resets all fields that are not `lasting` and starts a phase: that of a new game, or the wait after one. */
  protected resetTo(phase: State["phase"], seconds = 0, facts: Partial<State> = {}) {
    const lasting = Object.fromEntries(this.lasting.map((key) => [key, this.state[key]]));
    this.startPhase(phase, seconds, () => void Object.assign(this.state, this.fresh(), lasting, facts, { began: now() }));
  }

  /** Ends the game, so that the next one may begin. Players who were muted in it stay muted. */
  protected clear() {
    const silent = this.room.list.filter(({ uid, forbidden }) => uid && forbidden && this.seatOf(uid) >= 0);
    this.resetTo("wait");
    const seats = silent.map(({ position }) => seatName(this.room, position)).join("、");
    if (seats) sayRuleInRoom(this.room, `游戏结束了，${seats}仍在禁麦中，管理员点击麦位即可解除`);
  }

  /** Lets the host end the game early. It counts in no record, and all are told why it is over. */
  protected breakOff({ uid }: Account) {
    const position = this.room.list.findIndex((seat) => seat.uid === uid);
    this.clear();
    changeRoom(this.room, () => ({ op: "game.end", data: { position } }));
  }

  /** Ends the phase soon, as all have chosen. Only for open choices: the time would reveal secret ones. */
  hurry(ms = 1000) {
    this.state.until = Math.min(this.state.until || Number.POSITIVE_INFINITY, now() + ms);
    this.#wait();
  }

  /** The seat that a user gets. During a game players return to their own seats, and nobody else may sit down. */
  seatFor(uid: number, position: number): number {
    if (!this.isRunning) return position;
    const own = this.seatOf(uid);
    if (own < 0) throw new Refusal("游戏中不能上麦");
    return own;
  }

  restored() {
    const isOver = this.state.until <= now(); // the end of the phase has failed, and must not fail again without a pause
    this.#wait(isOver ? 1000 : 0);
  }

  #wait(least = 0) {
    this.#callOff();
    const { until } = this.state;
    this.#callOff = until ? setWorldTimeout(Math.max(least, until - now()), () => this.#end()) : () => {};
  }

  /** Ends the phase. After an error the game is reset, so that its players do not wait for ever. */
  #end() {
    try {
      transaction(() => this.ends[this.state.phase as Running<State>]());
    } catch (error) {
      console.error(error);
      this.clear();
    }
  }
}

presence.onPlay((uid) => {
  const play = rooms.of(uid)?.play;
  return play instanceof PhasedGame && play.isRunning && play.seatOf(uid) >= 0 ? play.state.began : undefined;
});

/** Gives a player who comes back to a running game his seat again. */
roomEntryHooks.push((room, who) => {
  const { play } = room;
  if (play instanceof PhasedGame && play.isRunning && play.seatOf(who.uid) >= 0) returnToSeat(room, who, play.seatOf(who.uid));
});
