import { randomUUID } from "node:crypto";
import type { JubenConfig, JubenRole, JubenStep } from "../../../../wire/juben";
import type { Flag, Seat } from "../../../../wire/room";
import { type Account, isReal, isSimulated } from "../../../world/accounts";
import { now } from "../../../world/clock";
import { Refusal } from "../../../world/Refusal";
import { change, demand } from "../../room/change";
import { play } from "../../room/plays";
import { openSeat, type Room, seatOf } from "../../room/Room";
import { rooms } from "../../room/rooms";
import { joinMic } from "../../room/seats";
import { shown } from "../../room/state";
import { Table } from "../../room/Table";
import { leave } from "../../room/visits";
import { lastFerry } from "./lastFerry";
import { noteFinished, noteQuit } from "./records";
import type { Clue } from "./script";
import { freePart, type Part, type Phase, type State } from "./state";

const scripts = new Map([[lastFerry.jid, lastFerry]]);
const searchSteps = ["oneSearch", "twoSearch", "threeSearch"] as const;

/** In minutes. Whoever is still reading then holds up the others no longer. */
const longest: { [Step in Exclude<Phase, "wait">]: number } = {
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

export function scriptOf(jid: unknown) {
  const script = scripts.get(Number(jid));
  if (!script) throw new Refusal("剧本不存在");
  return script;
}

const fresh = (jid: number): State => ({
  phase: "wait",
  until: 0,
  players: [],
  jid,
  parts: scriptOf(jid).roles.map(freePart),
  found: [],
  lonelySince: 0,
});

/** A script as a room plays it. Its steps end once everybody who is there has done his part. */
export class Juben extends Table<State> {
  readonly script = scriptOf(this.state.jid);
  readonly seats = this.script.roles.length;
  readonly hasAudience = true;
  readonly steps: JubenStep[] = [
    "readStory",
    "selfIntroduction",
    "publicStory",
    ...searchSteps.slice(0, this.script.searches.length),
    "meeting",
    "vote",
  ];
  protected readonly ends = {
    ...Object.fromEntries(this.steps.map((step) => [step, () => this.#goOn()])),
    voteResult: () => this.beginAnew(),
  };

  constructor(room: Room, life: AbortSignal) {
    super(room, life, fresh(lastFerry.jid));
    if (this.isRunning) return;
    for (const part of this.state.parts) if (!seatOf(room, part.uid)) Object.assign(part, freePart()); // a restart took him away
  }

  /** What there is to tell stands in `shownToAll`. */
  config() {
    return {};
  }
  seat() {
    return {};
  }
  told() {
    return undefined;
  }

  /** What everybody knows of the game. */
  get shownToAll(): JubenConfig {
    const { jid, name } = this.script;
    const { phase } = this.state;
    const last =
      phase === "wait" ? phase : phase === "voteResult" ? "vote" : (this.steps[this.steps.indexOf(phase) - 1] ?? "ready");
    return {
      state: last,
      jid,
      name,
      cover: `storage/juben/${jid}/cover.webp`,
      list: this.script.roles.map(({ id }) => this.#roleNow(id)),
      steps: this.steps.map((step) => ({ [step]: 1 })),
    };
  }

  #roleNow(id: number): JubenRole {
    const { phase, parts } = this.state;
    const part = parts[id - 1] as Part;
    const at = phase === "voteResult" ? this.steps.length : this.steps.indexOf(phase as JubenStep);
    const done = (step: JubenStep): Flag => {
      const own = this.steps.indexOf(step);
      const isDone = part.isDone || !this.isHere(part); // nobody waits for who is away
      return own >= 0 && (own < at || (own === at && isDone)) ? 1 : 0;
    };
    return {
      uid: part.uid,
      position: this.isRunning ? part.position : (seatOf(this.room, part.uid)?.position ?? -1),
      rolePosition: id,
      roleId: id,
      roleName: this.script.roles[id - 1]?.name ?? "",
      roleIcon: `storage/juben/${this.script.jid}/icon${id}.webp`,
      ready: part.isReady ? 1 : 0,
      read: done("readStory"),
      self: done("selfIntroduction"),
      public: done("publicStory"),
      oneSearch: done("oneSearch"),
      twoSearch: done("twoSearch"),
      threeSearch: done("threeSearch"),
      meeting: done("meeting"),
      vote: done("vote"),
      oneSearchClueSurplus: this.surplusOf(id, 1),
      twoSearchClueSurplus: this.surplusOf(id, 2),
      threeSearchClueSurplus: this.surplusOf(id, 3),
    };
  }

  /** Simulated people have nothing to say of the case. */
  hears({ uid }: Seat) {
    return this.isRunning && isSimulated(uid) ? false : undefined;
  }

  left(uid: number) {
    const part = this.state.parts.find((one) => one.uid === uid);
    if (!part) return;
    if (!this.isRunning) return void Object.assign(part, freePart());
    if (!this.isPlayed) this.state.lonelySince = now();
    this.#hurryWhenDone();
  }

  isHere = ({ uid, position }: Part) => uid > 0 && this.room.list[position]?.uid === uid;

  /** Somebody real is there. Without him nothing goes on. */
  get isPlayed() {
    return this.state.parts.some((part) => this.isHere(part) && isReal(part.uid));
  }

  /** The role of who asks. He may name another one's, and gets nothing. */
  roleOf({ uid }: Account, named?: unknown) {
    const role = this.script.roles.find(({ id }) => uid > 0 && this.state.parts[id - 1]?.uid === uid);
    if (!role || !this.isRunning) throw new Refusal("你没有参加这场游戏");
    if (named !== undefined && Number(named) !== role.id) throw new Refusal("这不是你的角色");
    return { role, part: this.state.parts[role.id - 1] as Part };
  }

  /** Whoever has no seat yet gets one with it. */
  take(me: Account, roleId: number) {
    const { parts } = this.state;
    const part = parts[roleId - 1];
    const own = parts.find(({ uid }) => uid === me.uid);
    if (this.isRunning) throw new Refusal("游戏已经开始了");
    if (!part) throw new Refusal("没有这个角色");
    if (part === own) return;
    if (part.uid) throw new Refusal("这个角色已经有人了");
    if (own?.isReady) throw new Refusal("请先取消准备");
    if (!seatOf(this.room, me.uid)) joinMic(this.room, me, openSeat(this.room) ? -1 : 0);
    change(this.room, () => {
      if (own) Object.assign(own, freePart());
      part.uid = me.uid;
    });
  }

  /** The first seat's is the start. */
  getReady({ uid }: Account, isReady: boolean) {
    const { parts } = this.state;
    const part = parts.find((one) => one.uid === uid);
    if (this.isRunning) throw new Refusal("游戏已经开始了");
    if (!part) throw new Refusal("选择角色之后才能准备！");
    const isFirst = this.room.list[0]?.uid === uid;
    const isComplete = parts.every((one) => one === part || one.isReady);
    if (isReady && isFirst && !isComplete) throw new Refusal("其它玩家全部准备好才能开始！");
    if (isReady && isFirst) this.#start();
    else change(this.room, () => void (part.isReady = isReady));
  }

  #start() {
    const { room, state } = this;
    this.go("readStory", longest.readStory * 60, () => {
      state.players = room.list.map(({ uid }) => uid);
      for (const part of state.parts) Object.assign(part, { isReady: true, position: state.players.indexOf(part.uid) });
    });
  }

  /** Somebody has done his part in a step. */
  finish(me: Account, step: JubenStep, votes: Part["votes"] = {}) {
    const { part } = this.roleOf(me);
    if (this.state.phase !== step) throw new Refusal("这个阶段已经结束了");
    if (part.isDone && step === "vote") throw new Refusal("你已经投过票了");
    if (part.isDone) return;
    change(this.room, () => void Object.assign(part, { isDone: true, votes }));
    this.#hurryWhenDone();
  }

  /** With a step that has as many searches. */
  finishSearch = (me: Account, turn: number) => this.finish(me, searchSteps[turn - 1] ?? "oneSearch");

  #hurryWhenDone() {
    const waits = this.state.parts.some((part) => this.isHere(part) && !part.isDone);
    if (this.state.phase !== "voteResult" && this.isPlayed && !waits) this.hurry();
  }

  #goOn() {
    if (!this.isPlayed) return this.beginAnew();
    const { parts, phase } = this.state;
    const next = this.steps[this.steps.indexOf(phase as JubenStep) + 1] ?? "voteResult";
    const real = parts.filter(({ uid }) => isReal(uid));
    if (next === "voteResult") for (const { uid } of real) noteFinished(uid, this.script.jid);
    this.go(next, longest[next] * 60, () => {
      for (const part of parts) part.isDone = false;
    });
  }

  /** All roles are free again. */
  beginAnew() {
    this.go("wait", 0, () => void Object.assign(this.state, fresh(this.script.jid)));
  }

  /** He wants to go, in the middle of it or not. Only the owner ends it for all. */
  exit(me: Account, isDissolved: boolean) {
    if (isDissolved) {
      demand(this.room, me, "createor");
      return this.beginAnew();
    }
    const isQuit = this.isRunning && this.state.phase !== "voteResult" && this.state.players.includes(me.uid);
    if (isQuit) noteQuit(me.uid);
    if (rooms.of(me.uid) === this.room) leave(me.uid);
  }

  /** The turn that players search in, or 0. */
  get turn() {
    return searchSteps.indexOf(this.state.phase as (typeof searchSteps)[number]) + 1;
  }

  surplusOf(roleId: number, turn: number) {
    const used = this.state.found.filter(({ clue, by }) => by === roleId && this.#clue(clue).turn === turn);
    return Math.max(0, (this.script.searches[turn - 1] ?? 0) - used.length);
  }

  /** What is still hidden at a place. */
  hiddenAt = (sid: number, turn = this.turn) =>
    this.script.clues.filter(
      (clue) => clue.sid === sid && clue.turn === turn && !this.state.found.some(({ clue: id }) => id === clue.id),
    );

  #clue = (id: number) => this.script.clues[id - 1] as Clue;

  search(me: Account, turn: number, sid: number, roleId?: unknown) {
    const { role } = this.roleOf(me, roleId);
    if (!turn || turn !== this.turn) throw new Refusal("这个阶段已经结束了");
    if (!this.surplusOf(role.id, turn)) throw new Refusal("本轮的搜证机会已经用完了");
    const [clue] = this.hiddenAt(sid);
    if (!clue) throw new Refusal("这里已经没有线索了");
    const found = { clue: clue.id, by: role.id, isPublic: false, code: randomUUID() };
    change(this.room, () => void this.state.found.push(found));
    return this.#seen(found);
  }

  /** Of one place, or -1 for all that are public, -2 for those that he put aside. */
  cluesFor(me: Account, sid: number, roleId: unknown) {
    const { role, part } = this.roleOf(me, roleId);
    const mine = this.state.found.filter(({ by, isPublic }) => by === role.id || isPublic);
    return mine
      .filter(({ clue, isPublic }) =>
        sid === -1 ? isPublic : sid === -2 ? part.collected.includes(clue) : this.#clue(clue).sid === sid,
      )
      .map((found) => ({ id: found.clue, isPublic: found.isPublic ? (1 as const) : (0 as const), info: this.#seen(found) }));
  }

  publish(me: Account, clue: number) {
    const found = this.#held(me, clue);
    if (found.by !== this.roleOf(me).role.id) throw new Refusal("这条线索不是你的");
    change(this.room, () => void (found.isPublic = true));
  }

  collect(me: Account, clue: number) {
    this.#held(me, clue);
    const { collected } = this.roleOf(me).part;
    if (!collected.includes(clue)) change(this.room, () => void collected.push(clue));
  }

  /** One that he may see. */
  #held(me: Account, clue: number) {
    const { role } = this.roleOf(me);
    const found = this.state.found.find((one) => one.clue === clue && (one.isPublic || one.by === role.id));
    if (!found) throw new Refusal("你没有这条线索");
    return found;
  }

  #seen({ clue, code }: State["found"][number]) {
    const { sid, name, text } = this.#clue(clue);
    const place = this.script.scenes.find((scene) => scene.sid === sid)?.name;
    return { name: `${place}·${name}`, text, cover: `juben/paper/${code}.svg` };
  }

  clueOf(code: string) {
    const found = this.state.found.find((one) => one.code === code);
    return found && this.#clue(found.clue);
  }

  /** Whom simulated people play has his say in writing. */
  meetingFor(me: Account, roleId: unknown) {
    const { role } = this.roleOf(me, roleId);
    const others = this.script.roles.filter(({ id }) => isSimulated(this.state.parts[id - 1]?.uid ?? 0));
    const sayings = others.filter(({ id }) => id !== role.id).map(({ name, saying }) => `【${name}说】${saying}`);
    return [role.meeting, ...sayings].join("\n");
  }
}

play("juben", (room, life) => new Juben(room, life));
shown.push(({ play }) => (play instanceof Juben ? { ju_config: play.shownToAll } : {}));

/** The script game of a room, for its requests. */
export function jubenIn(room: Room | undefined) {
  if (!(room?.play instanceof Juben)) throw new Refusal("房间里没有这个游戏");
  return room.play;
}
