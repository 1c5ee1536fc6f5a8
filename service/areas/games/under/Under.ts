import type { RoomOperation, Seat } from "../../../../wire/room";
import { truncateText } from "../../../../wire/truncateText";
import type { UnderConfig, UnderOperation, UnderRole, UnderSeatFields, UnderSide } from "../../../../wire/under";
import { type Account, isReal, nameOf } from "../../../world/accounts";
import { nextId } from "../../../world/kept";
import { Refusal } from "../../../world/Refusal";
import { numberToSerial } from "../../../world/serials";
import { shuffled } from "../../../world/shuffled";
import { leastRecentlyHeard, noteHeard } from "../../../world/texts";
import { registerRoomGame, requireGame } from "../../room/activeGames";
import { changeRoom, requirePurview } from "../../room/changeRoom";
import { sayRuleInRoom } from "../../room/chat";
import { addGameResults } from "../../room/gameRecords";
import { PhasedGame } from "../../room/PhasedGame";
import { type Room, seatOf } from "../../room/Room";
import { spellsWord } from "../../room/spellsWord";
import { toOrderedObject } from "../../room/toOrderedObject";
import { countUnderVotes, underWinner } from "./countUnderVotes";
import { initialUnderState, type UnderGameState } from "./state";
import { parseClues } from "./talk/parseClues";
import { wordPairs } from "./words";

/** Lengths of the phases, in seconds. */
export const underTimes = { send: 2, ready: 3, desc: 30, vote: 10, result: 6, end: 12 };
/** After this many rounds the undercover side wins. */
const maxRounds = 10;
/** How many statements are remembered, and how many of one player in a round, so that nobody can crowd out the others. */
const [maxStatements, maxPerPlayer] = [100, 8];

export class Under extends PhasedGame<UnderGameState> {
  readonly seats = 8;
  readonly hasAudience = true;
  protected readonly ends = {
    send: () => this.startPhase("ready", underTimes.ready),
    ready: () => this.#beginRound(),
    desc: () => this.#goOn(),
    vote: () => this.#closeVote(),
    result: () => this.#afterResult(),
    end: () => this.clear(),
  };
  protected override readonly lasting = ["aid", "strict", "admin", "words"] as const;

  constructor(room: Room, life: AbortSignal) {
    super(room, life, initialUnderState);
  }

  config(): UnderConfig {
    const { phase, count, current, strict } = this.state;
    return { un_state: phase, un_count: count, un_current: current, un_strict: strict ? 1 : 0 };
  }

  seat(seat: Seat): UnderSeatFields & Partial<Seat> {
    const { position, uid } = seat;
    const { aid, votes } = this.state;
    const player = this.playerAt(seat);
    const vote = votes.find(([, voters]) => voters.includes(position))?.[0] ?? -1;
    return {
      un_aid: player ? numberToSerial(aid) : "",
      un_origin: player,
      un_role: player ? this.#shownRole(position) : "none",
      un_enable: this.enables(position),
      un_vote: vote,
      un_admin: uid && uid === this.admin ? 1 : 0,
      ...(this.#hasTime(position) && { counter: this.counter }),
      ...this.faceOfAbsent(seat),
    };
  }

  phaseMessage(uid: number): (RoomOperation & { op: UnderOperation }) | undefined {
    const { phase, unders, strict, votes, outcome, winner, words } = this.state;
    switch (phase) {
      case "wait":
        return undefined;
      case "send":
        return { op: "game.under.send", data: { populace: this.living.length - unders.length, under: unders.length } };
      case "ready":
        return { op: "game.under.ready" };
      case "desc":
        return { op: strict ? "game.under.desc" : "game.under.ready" }; // in a game without turns all players may speak
      case "vote":
        return this.#hasVoted(this.seatOf(uid)) ? undefined : { op: "game.under.vote" };
      case "result":
        return { op: "game.under.continue", data: { type: outcome.type, votes: toOrderedObject(votes), data: outcome.seats } };
      case "end":
        return { op: "game.under.end", data: { success: winner, votes: toOrderedObject(votes), ...words } };
    }
  }

  /** Whether a text reveals the player's own word. Refusing the other word would tell it to him. */
  tells({ uid }: Account, text?: string) {
    if (!this.isRunning || this.seatOf(uid) < 0) return false;
    return text === undefined || spellsWord(text, this.wordOf(uid, this.state.aid));
  }

  /** Whether the player describes his word now. Without turns all who still play do so at the same time. */
  isTurnOf(uid: number) {
    const { phase, strict, current } = this.state;
    const seat = this.seatOf(uid);
    return phase === "desc" && (strict ? seat === current : this.living.includes(seat));
  }

  /** Remembers what a player says until the game ends, so that simulated players can judge it. */
  takesLine(who: Account, text: string) {
    const { players, count, heard } = this.state;
    const by = this.seatOf(who.uid);
    if (this.tells(who, text)) throw new Refusal("不能把自己的词说出来哦");
    if (!this.isRunning || !this.living.includes(by)) return false;
    const names = players.map(nameOf);
    const told = parseClues(truncateText(text, 80), names).map((told) => ({ ...told, round: count, by }));
    const known = heard.filter((one) => one.by === by && one.round === count).length;
    heard.push(...told.slice(0, Math.max(0, maxPerPlayer - known)));
    heard.splice(0, heard.length - maxStatements);
    return false;
  }

  /** Lets only the player whose turn it is be heard in the strict mode. Otherwise the seat's own mute decides. */
  hears({ position }: Seat) {
    const { phase, strict, current } = this.state;
    return strict && this.isRunning ? phase === "desc" && position === current : undefined;
  }

  left(uid: number) {
    const { phase, players, current } = this.state;
    if (phase === "desc" && players[current] === uid) this.hurry();
    if (phase === "vote") this.#closeWhenAllVoted();
    if (this.isRunning && this.#isDeserted) this.hurry(); // all have left, so nobody could close the vote
  }

  /**
   * The admin, who opens and closes votes in a game without turns, or 0. While he is away, the first seated user replaces him.
   */
  get admin() {
    const { admin, strict } = this.state;
    if (strict) return 0;
    return seatOf(this.room, admin) ? admin : (this.room.list.find(({ uid }) => uid)?.uid ?? 0);
  }

  isController = (uid: number) => uid > 0 && uid === (this.state.strict ? this.room.list[0]?.uid : this.admin);

  override get isLeaderless() {
    return this.state.strict && super.isLeaderless;
  }

  /** Whether the user may mute others, as the admin may in the fun mode. */
  mayForbid = (uid: number) => uid > 0 && uid === this.admin;

  /** Whether a seat takes part in the vote: 1 may vote, 2 may be voted for, 3 both. */
  enables(position: number): 0 | 1 | 2 | 3 {
    const { phase, equals } = this.state;
    if (phase !== "vote" || !this.living.includes(position)) return 0;
    if (!equals.length || this.living.length - equals.length < 2) return 3; // or else a single voter could decide after a tie
    return equals.includes(position) ? 2 : 1;
  }

  mayVote = (position: number) => (this.enables(position) & 1) > 0;
  isCandidate = (position: number) => (this.enables(position) & 2) > 0;

  /** The seats of players who have not been voted out. */
  get living() {
    const { players, out } = this.state;
    return players.flatMap((uid, position) => (uid && !out.includes(position) ? position : []));
  }

  get #isDeserted() {
    return !this.living.some(this.isHere);
  }

  wordOf(uid: number, aid: number) {
    const { words, unders } = this.state;
    const position = this.seatOf(uid);
    if (!this.isRunning || aid !== this.state.aid || position < 0) throw new Refusal("你没有参加这场游戏");
    return unders.includes(position) ? words.under : words.populace;
  }

  start({ uid }: Account) {
    if (!this.isController(uid)) throw new Refusal("只有房主位可以开始游戏");
    if (this.isRunning) throw new Refusal("游戏已经开始了");
    const players = this.room.list.map((seat) => seat.uid);
    const seats = players.flatMap((player, position) => (player ? position : []));
    if (seats.length < 4) throw new Refusal("玩家不足4人无法开始游戏");
    const [one, other] = shuffled(this.#newPair(players.filter(isReal)));
    this.resetTo("send", underTimes.send, {
      players,
      aid: nextId("underGame"),
      words: { populace: one, under: other },
      unders: shuffled(seats).slice(0, seats.length < 7 ? 1 : 2),
    });
  }

  /** The pair of words that these players have not had for the longest time. */
  #newPair(players: readonly number[]) {
    const last = this.state.words.populace;
    const pairs = wordPairs.map(({ words }) => words).filter((pair) => !pair.includes(last));
    const pair = leastRecentlyHeard(pairs, String, players) ?? ["", ""];
    noteHeard(`${pair}`, players);
    return pair;
  }

  /** Ends the turn of the player who describes his word. */
  pass({ uid }: Account) {
    const { phase, strict, players, current } = this.state;
    if (phase !== "desc" || !strict || players[current] !== uid) throw new Refusal("还没轮到你发言");
    this.#goOn();
  }

  vote({ uid }: Account, target: number) {
    const voter = this.seatOf(uid);
    if (this.state.phase !== "vote") throw new Refusal("现在不能投票");
    if (!this.mayVote(voter)) throw new Refusal("你不能投票");
    if (voter === target) throw new Refusal("不能投票给自己");
    if (!this.isCandidate(target)) throw new Refusal("不能投票给该玩家");
    if (this.#hasVoted(voter)) throw new Refusal("你已经投过票了");
    changeRoom(this.room, () => {
      const known = this.state.votes.find(([seat]) => seat === target);
      if (known) known[1].push(voter);
      else this.state.votes.push([target, [voter]]);
    });
    this.#closeWhenAllVoted();
  }

  /** Lets the admin open the vote, in a game without turns. */
  openVote({ uid }: Account) {
    this.#demandAdmin(uid, "desc");
    this.#openVote();
  }

  closeVote({ uid }: Account) {
    this.#demandAdmin(uid, "vote");
    this.#closeVote();
  }

  stop(me: Account, aid: number) {
    if (!this.isController(me.uid)) throw new Refusal("只有房主位可以结束游戏");
    if (!this.isRunning || aid !== this.state.aid) throw new Refusal("游戏已经结束了");
    this.breakOff(me);
  }

  setMode({ uid }: Account, fun: boolean) {
    if (!this.isController(uid)) throw new Refusal("只有房主位可以更改游戏模式");
    if (this.isRunning) throw new Refusal("游戏中不能更改游戏模式");
    changeRoom(this.room, () => void Object.assign(this.state, { strict: !fun, admin: uid }));
  }

  setAdmin(by: Account, position: number) {
    if (this.state.strict) throw new Refusal("标准模式没有游戏管理员");
    if (by.uid !== this.admin) requirePurview(this.room, by, "admin");
    const uid = this.room.list[position]?.uid;
    if (!uid) throw new Refusal("此麦位上没有人");
    changeRoom(this.room, () => void (this.state.admin = uid));
  }

  #demandAdmin(uid: number, phase: UnderGameState["phase"]) {
    if (this.state.strict || uid !== this.admin) throw new Refusal("只有游戏管理员可以操作");
    if (this.state.phase !== phase) throw new Refusal("现在不能进行此操作");
  }

  #beginRound(equals: number[] = []) {
    if (this.#isDeserted) return this.clear();
    const { strict } = this.state;
    const speakers = equals.length ? equals : this.living;
    const first = Math.floor(Math.random() * speakers.length);
    Object.assign(this.state, { equals, votes: [], next: [...speakers.slice(first), ...speakers.slice(0, first)] });
    if (strict) this.#goOn();
    else this.startPhase("desc", 0, () => void (this.state.current = -1));
  }

  /** Gives the turn to describe to the next player who has not left. After the last one the vote begins. */
  #goOn() {
    const { next, strict } = this.state;
    if (this.#isDeserted) return this.clear();
    if (!strict) return this.startPhase("desc", 0); // all players had left, but one has come back
    const at = next.findIndex(this.isHere);
    if (at < 0) return this.#openVote();
    this.startPhase(
      "desc",
      underTimes.desc,
      () => void Object.assign(this.state, { current: next[at], next: next.slice(at + 1) }),
    );
  }

  #openVote() {
    this.startPhase(
      "vote",
      this.state.strict ? underTimes.vote : 0,
      () => void Object.assign(this.state, { current: -1, votes: [] }),
    );
  }

  #hasVoted = (position: number) => this.state.votes.some(([, voters]) => voters.includes(position));

  /** Whether a player who has not left still has to vote. */
  get awaitsVotes() {
    return this.living.some((position) => this.mayVote(position) && this.isHere(position) && !this.#hasVoted(position));
  }

  #closeWhenAllVoted() {
    if (this.state.strict && !this.awaitsVotes) this.hurry();
  }

  #closeVote() {
    const { votes, equals, out, unders, count } = this.state;
    const outcome = countUnderVotes(votes, equals.length > 0);
    const { type, seats } = outcome;
    if (type === "loser") out.push(...seats);
    const { living } = this;
    const left = living.filter((seat) => unders.includes(seat)).length;
    const winner = underWinner(living.length, left) ?? (count + 1 >= maxRounds ? "under" : undefined);
    if (winner) this.#finish(winner);
    else
      this.startPhase(
        "result",
        underTimes.result,
        () => void Object.assign(this.state, { outcome, equals: type === "pk" ? seats : [] }),
      );
  }

  #afterResult() {
    const { equals } = this.state;
    if (!equals.length) this.state.count++;
    this.#beginRound(equals);
  }

  #finish(winner: UnderSide) {
    const { players, unders } = this.state;
    for (const [position, uid] of players.entries()) {
      const side = unders.includes(position) ? "under" : "populace";
      if (uid && side === winner) addGameResults(uid, "under", { [side]: 1 });
    }
    this.startPhase("end", underTimes.end, () => void Object.assign(this.state, { winner, current: -1 }));
    const { populace, under } = this.state.words;
    const seats = unders.map((seat) => `${seat + 1}号`).join("、");
    sayRuleInRoom(
      this.room,
      `游戏结束，${winner === "under" ? "卧底" : "平民"}胜利。卧底是${seats}，卧底词“${under}”，平民词“${populace}”`,
    );
  }

  /** The role that all may see: a player's once he is out, and all at the end. */
  #shownRole(position: number): UnderRole {
    const { phase, unders, out } = this.state;
    const isOut = out.includes(position);
    if (!isOut && phase !== "end") return "none";
    return `${unders.includes(position) ? "under" : "populace"}${isOut ? "_loser" : ""}`;
  }

  #hasTime(position: number) {
    const { phase, strict, current } = this.state;
    return strict && ((phase === "desc" && position === current) || (phase === "vote" && this.mayVote(position)));
  }
}

registerRoomGame("under", (room, life) => new Under(room, life));

/** The undercover game of a room. Refuses a request if the room has no such game. */
export const requireUnderGame = (room: Room) => requireGame(room, Under);
