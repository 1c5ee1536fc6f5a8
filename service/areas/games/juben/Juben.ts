import { type JubenStep, jubenSearches, jubenSearchNumber } from "../../../../wire/juben";
import type { Seat } from "../../../../wire/room";
import { type Account, isReal, isSimulated } from "../../../world/accounts";
import { setWorldTimeout } from "../../../world/clock";
import { Refusal } from "../../../world/Refusal";
import { registerRoomGame, requireGame } from "../../room/activeGames";
import { changeRoom, requirePurview } from "../../room/changeRoom";
import { PhasedGame } from "../../room/PhasedGame";
import { findFreeSeat, type Room, seatOf } from "../../room/Room";
import { rooms } from "../../room/rooms";
import { joinMic } from "../../room/seats";
import { roomStateProviders } from "../../room/state";
import { leaveRoom } from "../../room/visits";
import { Clues } from "./Clues";
import { lastFerry } from "./lastFerry";
import { publicJubenState } from "./publicJubenState";
import { noteFinished, noteQuit } from "./records";
import { type CastMember, emptyCastMember, type JubenGameState, type Phase } from "./state";

const scripts = new Map([[lastFerry.jid, lastFerry]]);

/** The time limit of each phase, so that slow readers do not hold up the other players. */
const maxMinutes: { [Step in Exclude<Phase, "wait">]: number } = {
  readStory: 15,
  selfIntroduction: 12,
  publicStory: 12,
  oneSearch: 12,
  twoSearch: 12,
  threeSearch: 12,
  meeting: 20,
  vote: 6,
  voteResult: 6,
};

/** How long a game waits for a real player to come back, in milliseconds. */
const patience = 5 * 60_000;

export function requireScript(jid: unknown) {
  const script = scripts.get(Number(jid));
  if (!script) throw new Refusal("剧本不存在");
  return script;
}

const fresh = (jid: number): JubenGameState => ({
  phase: "wait",
  until: 0,
  players: [],
  jid,
  parts: requireScript(jid).roles.map(emptyCastMember),
  found: [],
});

/** The script game of a room. Each step ends once all players who have not left have finished it. */
export class Juben extends PhasedGame<JubenGameState> {
  readonly script = requireScript(this.state.jid);
  readonly clues = new Clues(this);
  readonly seats = this.script.roles.length;
  readonly hasAudience = true;
  readonly steps: JubenStep[] = [
    "readStory",
    "selfIntroduction",
    "publicStory",
    ...jubenSearches.slice(0, this.script.searches.length),
    "meeting",
    "vote",
  ];
  protected readonly ends = {
    readStory: () => this.#goOn(),
    selfIntroduction: () => this.#goOn(),
    publicStory: () => this.#goOn(),
    oneSearch: () => this.#goOn(),
    twoSearch: () => this.#goOn(),
    threeSearch: () => this.#goOn(),
    meeting: () => this.#goOn(),
    vote: () => this.#goOn(),
    voteResult: () => this.clear(),
  };
  #callOff = () => {};

  constructor(room: Room, life: AbortSignal) {
    super(room, life, () => fresh(lastFerry.jid));
    life.addEventListener("abort", () => this.#callOff(), { once: true });
    if (this.isRunning) this.#awaitPlayers();
    else for (const part of this.state.parts) if (!seatOf(room, part.uid)) Object.assign(part, emptyCastMember()); // frees the roles of players who lost their seats in a restart
  }

  /** Leaves `game` empty, because clients recognize this game by the room's type. `publicJubenState` returns its state. */
  config() {
    return { game: "" };
  }
  seat() {
    return {};
  }
  phaseMessage() {
    return undefined;
  }

  /** Mutes the microphones of simulated players, because they write instead of speaking. */
  hears({ uid }: Seat) {
    return this.isRunning && isSimulated(uid) ? false : undefined;
  }

  /** Whether the user's messages belong to the running game, so that even players who block each other can read them. */
  isTurnOf(uid: number) {
    return this.steps.some((step) => step === this.state.phase) && this.seatOf(uid) >= 0;
  }

  left(uid: number) {
    const part = this.state.parts.find((one) => one.uid === uid);
    if (!part) return;
    if (!this.isRunning) return void Object.assign(part, emptyCastMember());
    if (!this.isPlayed) this.#awaitPlayers();
    this.#hurryWhenDone();
  }

  /** Ends the game if no real player comes back for a while, so that others can use the room. */
  #awaitPlayers() {
    this.#callOff();
    this.#callOff = setWorldTimeout(patience, () => this.isRunning && !this.isPlayed && this.clear());
  }

  /** Whether a real player is there. Without one the simulated players do nothing. */
  get isPlayed() {
    return this.state.parts.some(({ uid, position }) => this.isHere(position) && isReal(uid));
  }

  /** The user's own role. Refuses if the request names another one. */
  roleOf({ uid }: Account, named?: number) {
    const role = this.script.roles.find(({ id }) => uid > 0 && this.state.parts[id - 1]?.uid === uid);
    if (!role || !this.isRunning) throw new Refusal("你没有参加这场游戏");
    if (named !== undefined && named !== role.id) throw new Refusal("这不是你的角色");
    return { role, part: this.state.parts[role.id - 1] as CastMember };
  }

  /** Gives the user a role, and a seat if he has none. */
  take(me: Account, roleId: number) {
    const { parts } = this.state;
    const part = parts[roleId - 1];
    const own = parts.find(({ uid }) => uid === me.uid);
    if (this.isRunning) throw new Refusal("游戏已经开始了");
    if (!part) throw new Refusal("没有这个角色");
    if (part === own) return;
    if (part.uid) throw new Refusal("这个角色已经有人了");
    if (own?.isReady) throw new Refusal("请先取消准备");
    if (!seatOf(this.room, me.uid)) joinMic(this.room, me, findFreeSeat(this.room) ? -1 : 0);
    changeRoom(this.room, () => {
      if (own) Object.assign(own, emptyCastMember());
      part.uid = me.uid;
    });
  }

  /** Marks a player as ready or not. The game starts when the player on the first seat is ready. */
  getReady({ uid }: Account, isReady: boolean) {
    const { parts } = this.state;
    const part = parts.find((one) => one.uid === uid);
    if (this.isRunning) throw new Refusal("游戏已经开始了");
    if (!part) throw new Refusal("选择角色之后才能准备！");
    const isFirst = this.room.list[0]?.uid === uid;
    const isComplete = parts.every((one) => one === part || one.isReady);
    if (isReady && isFirst && !isComplete) throw new Refusal("其它玩家全部准备好才能开始！");
    if (isReady && isFirst) this.#start();
    else changeRoom(this.room, () => void (part.isReady = isReady));
  }

  #start() {
    const { room, state } = this;
    this.startPhase("readStory", maxMinutes.readStory * 60, () => {
      state.players = room.list.map(({ uid }) => uid);
      for (const part of state.parts) Object.assign(part, { isReady: true, position: state.players.indexOf(part.uid) });
    });
  }

  /** Notes that a player has finished a step. */
  finish(me: Account, step: JubenStep, votes: CastMember["votes"] = {}) {
    const { part } = this.roleOf(me);
    if (this.state.phase !== step) throw new Refusal("这个阶段已经结束了");
    if (part.isDone && step === "vote") throw new Refusal("你已经投过票了");
    if (part.isDone) return;
    changeRoom(this.room, () => void Object.assign(part, { isDone: true, votes }));
    this.#hurryWhenDone();
  }

  finishSearch(me: Account, turn: number) {
    const step = jubenSearches[turn - 1];
    if (!step) throw new Refusal("这个阶段已经结束了");
    this.finish(me, step);
  }

  #hurryWhenDone() {
    const waits = this.state.parts.some(({ position, isDone }) => this.isHere(position) && !isDone);
    if (this.state.phase !== "voteResult" && this.isPlayed && !waits) this.hurry();
  }

  #goOn() {
    if (!this.isPlayed) return this.clear();
    const { parts, phase } = this.state;
    const next = this.steps[this.steps.indexOf(phase as JubenStep) + 1] ?? "voteResult";
    const real = parts.filter(({ uid }) => isReal(uid));
    if (next === "voteResult") for (const { uid } of real) noteFinished(uid, this.script.jid);
    this.startPhase(next, maxMinutes[next] * 60, () => {
      for (const part of parts) Object.assign(part, { isDone: false, said: 0 });
    });
  }

  /** Lets a player leave, which is noted if the game is still running. Only the owner may end it for all. */
  exit(me: Account, isDissolved: boolean) {
    if (isDissolved) {
      requirePurview(this.room, me, "createor");
      return this.clear();
    }
    const isQuit = this.isRunning && this.state.phase !== "voteResult" && this.state.players.includes(me.uid);
    if (isQuit) noteQuit(me.uid);
    if (rooms.of(me.uid) === this.room) leaveRoom(me.uid);
  }

  /** The number of the running search, or 0. */
  get turn() {
    return jubenSearchNumber(this.state.phase);
  }

  /** Texts of a simulated player for the running step. None for real ones. */
  sayingsOf(part: CastMember): string[] {
    const { phase, parts } = this.state;
    const role = isSimulated(part.uid) ? this.script.roles[parts.indexOf(part)] : undefined;
    return (phase !== "wait" && phase !== "voteResult" && role?.sayings[phase]) || [];
  }
}

registerRoomGame("juben", (room, life) => new Juben(room, life));
roomStateProviders.push(({ play }) => (play instanceof Juben ? { ju_config: publicJubenState(play) } : {}));

/** The script game of a room. Refuses a request if the room has no such game. */
export const requireJubenGame = (room: Room | undefined) => requireGame(room, Juben);
