import { type Operation, reconnectGraceMs, type Seat } from "../../../wire/room";
import { type Account, accounts } from "../../world/accounts";
import { now, setWorldTimeout } from "../../world/clock";
import { transaction } from "../../world/kept";
import { presence } from "../../world/presence";
import { Refusal } from "../../world/Refusal";
import { seatName } from "./acts";
import { changeRoom } from "./changeRoom";
import { sayRuleInRoom } from "./chat";
import type { ActiveGame } from "./plays";
import type { Room } from "./Room";
import { rooms } from "./rooms";
import { returnToSeat } from "./seats";
import { roomEntryHooks } from "./visits";

/** What a game remembers, in plain values. It is kept with its room, so that a restart finds it. */
export interface PhasedGameState {
  /** Nobody plays in "wait" and "end". */
  phase: string;
  /** When the phase ends by itself, in milliseconds; 0 waits for somebody. */
  until: number;
  /** The end that players see. Where the phase is over sooner it stays: phones know the phase by it. */
  shown?: number;
  /** By seat, 0 where nobody plays. */
  players: number[];
  /** When the game began. */
  began?: number;
}

/** Whoever forgets the end of one of them would let its players wait for ever. */
type Running<State extends PhasedGameState> = Exclude<State["phase"], "wait">;

/** A game that goes from phase to phase. Each game extends it with its rules. */
export abstract class PhasedGame<State extends PhasedGameState> implements ActiveGame {
  readonly state: State;
  /** What comes after a phase that nobody ended. */
  protected abstract readonly ends: Record<Running<State>, () => void>;
  /** What outlives a game. All else is forgotten with it: whoever sits down next has neither scores nor died. */
  protected readonly lasting: readonly (keyof State)[] = [];
  #callOff = () => {};

  /** `fresh`: before the first game. */
  constructor(
    readonly room: Room,
    life: AbortSignal,
    protected readonly fresh: () => State,
  ) {
    this.state = Object.assign(fresh(), room.table);
    room.table = this.state;
    // after a restart players have the time of a lost line to come back
    if (this.state.until) this.state.until = Math.max(this.state.until, now() + reconnectGraceMs);
    this.state.shown = Math.max(this.state.shown ?? 0, this.state.until);
    this.state.began ??= now();
    life.addEventListener("abort", () => this.#callOff(), { once: true });
    this.#wait();
  }

  abstract config(uid: number, isEntry?: boolean): object;
  abstract seat(seat: Seat, uid: number): object;
  /** What somebody hears of the running phase. Who has done his part in it hears nothing, or he could do it twice. */
  abstract phaseMessage(uid: number, isBack?: boolean): Operation | undefined;

  get isRunning() {
    return this.state.phase !== "wait" && this.state.phase !== "end";
  }

  /** The seat of who plays, -1 for anybody else. */
  seatOf = (uid: number) => (uid > 0 ? this.state.players.indexOf(uid) : -1);

  isWatching = (uid: number) => this.seatOf(uid) < 0;

  /** Who sits first begins the game, and may end it. */
  isHost = ({ uid }: Account) => uid > 0 && this.room.list[0]?.uid === uid;

  /** Nobody is there who may begin the next game. */
  get isLeaderless() {
    return this.state.phase === "wait" && !this.room.list[0]?.uid;
  }

  /** Whether the player of a seat sits there now. */
  isHere = (position: number) => {
    const player = this.state.players[position] ?? 0;
    return player > 0 && this.room.list[position]?.uid === player;
  };

  /** Whose seat it is in the game, or 0: once that is over somebody else may sit there. */
  protected playerAt = ({ position, uid }: Seat) => {
    const player = this.state.players[position] ?? 0;
    return uid && uid !== player ? 0 : player;
  };

  /** Who has left his seat is still shown there. */
  protected faceOfAbsent({ position, uid }: Seat): Pick<Seat, "name" | "icon"> | undefined {
    const player = uid ? undefined : accounts.get(this.state.players[position] ?? 0);
    return player && { name: player.name, icon: player.icon };
  }

  /** The phase's end as clients count down to it. */
  get counter() {
    return Math.floor((this.state.shown ?? 0) / 1000);
  }

  /** Everybody sees the new phase and what `edit` changed. Without seconds it waits for somebody. */
  startPhase(phase: State["phase"], seconds: number, edit = () => {}) {
    changeRoom(this.room, () => {
      edit();
      const until = seconds && now() + seconds * 1000;
      Object.assign(this.state, { phase, until, shown: until });
      return (uid) => this.phaseMessage(uid);
    });
    this.#wait();
  }

  /** Into a new game, or out of the last one. */
  protected goAnew(phase: State["phase"], seconds = 0, facts: Partial<State> = {}) {
    const lasting = Object.fromEntries(this.lasting.map((key) => [key, this.state[key]]));
    this.startPhase(phase, seconds, () => void Object.assign(this.state, this.fresh(), lasting, facts, { began: now() }));
  }

  /** Nobody plays any more, and the next game may begin. Who was silenced in it stays so. */
  protected clear() {
    const silent = this.room.list.filter(({ uid, forbidden }) => uid && forbidden && this.seatOf(uid) >= 0);
    this.goAnew("wait");
    const seats = silent.map(({ position }) => seatName(this.room, position)).join("、");
    if (seats) sayRuleInRoom(this.room, `游戏结束了，${seats}仍被禁麦，管理员可以点麦位打开`);
  }

  /** Who leads it ends it before its time. It counts for nobody, and all are told why it is over. */
  protected breakOff({ uid }: Account) {
    const position = this.room.list.findIndex((seat) => seat.uid === uid);
    this.clear();
    changeRoom(this.room, () => ({ op: "game.end", data: { position } }));
  }

  /** All have chosen: the phase ends once they have seen it. Only for choices that are no secret, or its length would tell them. */
  hurry(ms = 1000) {
    this.state.until = Math.min(this.state.until || Number.POSITIVE_INFINITY, now() + ms);
    this.#wait();
  }

  /** While it runs, each player has his own seat and nobody else sits down. */
  seatFor(uid: number, position: number): number {
    if (!this.isRunning) return position;
    const own = this.seatOf(uid);
    if (own < 0) throw new Refusal("游戏中不能上麦");
    return own;
  }

  #wait() {
    this.#callOff();
    const { until } = this.state;
    this.#callOff = until ? setWorldTimeout(until - now(), () => this.#end()) : () => {};
  }

  /** One that stumbles must end neither the service nor hang: its players can begin anew. */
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

/** Whoever comes back to a running game finds his place. */
roomEntryHooks.push((room, who) => {
  const { play } = room;
  if (play instanceof PhasedGame && play.isRunning && play.seatOf(who.uid) >= 0) returnToSeat(room, who, play.seatOf(who.uid));
});
