import type { RoomOperation, Seat } from "../../../../wire/room";
import type { WolfConfig, WolfPhase, WolfRole, WolfSeatFields } from "../../../../wire/wolf";
import { type Account, accounts } from "../../../world/accounts";
import { nextId } from "../../../world/kept";
import { Refusal } from "../../../world/Refusal";
import { numberToSerial } from "../../../world/serials";
import { payFromPurse } from "../../pay/purse";
import { registerRoomGame, requireGame } from "../../room/activeGames";
import { changeRoom } from "../../room/changeRoom";
import { sayInRoom } from "../../room/chat";
import { addGameResults } from "../../room/gameRecords";
import { PhasedGame } from "../../room/PhasedGame";
import type { Room } from "../../room/Room";
import { dealRoles } from "./dealRoles";
import { freshNight, mostChosenSeats, nightDeaths } from "./night";
import { phaseMessageFor, votesOf } from "./phaseMessageFor";
import { type PricedRole, roleOffers, type Winner, wolfWinner } from "./roles";
import { initialWolfState, type WolfGameState } from "./state";
import { claimsIn } from "./talk/claims";
import { graceOf, wolfTimes } from "./wolfTimes";

/** After this many days a game ends in a draw, because players may never vote. */
const maxDays = 12;

const winners: Record<Winner, string> = { good: "好人阵营胜利", wolves: "狼人阵营胜利", draw: "平局" };
const numbers = (seats: readonly number[]) => `${seats.map((seat) => seat + 1).join("、")}号玩家`;

export class Wolf extends PhasedGame<WolfGameState> {
  readonly seats = 9;
  readonly hasAudience = true;
  protected readonly ends = {
    getRole: () => this.#deal(),
    publishRole: () => this.#fallAsleep(),
    night: () => this.#wakeNight(),
    nightAction: () => this.#wakeWitch(),
    nightActionKilling: () => this.#wakeWitch(),
    nightAntidote: () => this.#to("nightPoison", { done: [] }),
    nightPoison: () => this.#to("daytime", { count: this.state.count + 1, done: [] }),
    daytime: () => this.#findDead(),
    daytimePublishDead: () => this.#afterNews(),
    daytimeGun: () => this.#afterShot(),
    daytimeLastWords: () => this.#nextLastWords(),
    daytimeDesc: () => this.#nextSpeech(),
    daytimeWolfExplode: () => this.#endUnless(() => this.#fallAsleep()),
    daytimeStartVote: () => this.#to("daytimeVote", { votes: [], done: [] }),
    daytimeVote: () => this.#closeVote(),
    daytimeVoteResult: () => this.#afterVote(),
    daytimePK: () => this.#beginSpeeches(this.state.equals),
    gameEnd: () => this.#to("end"),
    end: () => this.clear(),
  };
  protected override readonly lasting = ["aid", "mode"] as const;

  constructor(room: Room, life: AbortSignal) {
    super(room, life, initialWolfState);
  }

  override get counter() {
    return super.counter && super.counter - graceOf(this.state.phase);
  }

  config(uid: number): WolfConfig {
    const { count, mode } = this.state;
    return { wo_state: this.phaseFor(uid), wo_count: count, wo_mode: mode, counter: this.counter };
  }

  /** The phase as a player sees it. Only wolves learn that one of them has chosen a victim. */
  phaseFor(uid: number): WolfPhase {
    const { phase, roles } = this.state;
    return phase === "nightActionKilling" && roles[this.seatOf(uid)] !== "wolf" ? "nightAction" : phase;
  }

  seat(seat: Seat, viewer: number): WolfSeatFields & Partial<Seat> {
    const { position } = seat;
    const { aid, players, dead, current } = this.state;
    const player = this.playerAt(seat);
    return {
      wo_aid: players.length ? numberToSerial(aid) : "",
      wo_origin: player,
      wo_role: player ? this.#shownRole(position, this.seatOf(viewer)) : "none",
      wo_isDead: player && dead.includes(position) ? 1 : 0,
      ...(this.isRunning && { counter: position === current ? this.counter : 0 }), // shows whose turn it is
      ...this.faceOfAbsent(seat),
    };
  }

  phaseMessage = (uid: number, isBack?: boolean): RoomOperation | undefined => phaseMessageFor(this, uid, isBack);

  /**
   * Lets the wolves hear each other at night, and all hear the speaker by day. The dead are muted, and at daybreak all
   * are, or a wolf who is still speaking would be known.
   */
  hears({ position, forbidden }: Seat) {
    const { phase, roles, current, players } = this.state;
    const { living } = this;
    if (!players.length || ["wait", "getRole", "publishRole", "gameEnd", "end"].includes(phase)) return undefined;
    if (this.isSpeech) return position === current && !forbidden;
    if (!living.includes(position) || phase === "daytime") return false;
    if (!this.isNight) return undefined;
    const isWolf = (seat: number) => roles[seat] === "wolf";
    return isWolf(position) && !forbidden && new Set(living.filter(isWolf).map((seat) => players[seat] as number));
  }

  /** Why a user may not speak now. The dead could tell secrets, and at night so could those who watch. */
  silenceOf(uid: number) {
    const { phase, dead, current } = this.state;
    const seat = this.seatOf(uid);
    if (!this.isRunning || phase === "gameEnd") return undefined;
    if (dead.includes(seat) && seat !== current) return "你已出局，不能发言";
    return this.isNight ? "天黑了，不能发言" : undefined;
  }

  takesLine({ uid }: Account, text: string) {
    const silence = this.silenceOf(uid);
    if (silence) throw new Refusal(silence);
    const seat = this.seatOf(uid);
    if (seat >= 0 && this.isRunning && this.state.phase !== "gameEnd") this.handleStatement(seat, text);
    return false;
  }

  isTurnOf(uid: number) {
    return this.isSpeech && this.seatOf(uid) === this.state.current;
  }

  /** Refuses any new name while the user may not speak, because it could be a hint: "2号是狼". */
  tells({ uid }: Account) {
    const isConcerned = this.seatOf(uid) >= 0 || this.room.visitors.has(uid);
    if (isConcerned && this.silenceOf(uid)) throw new Refusal("狼人杀进行中，暂时不能修改资料");
    return false;
  }

  /** Remembers what a player says of himself and of others. */
  handleStatement(seat: number, text: string) {
    const { said, count } = this.state;
    for (const claim of claimsIn(text, seat, count)) {
      const { by, about, is } = claim;
      if (!said.some((old) => old.by === by && old.about === about && old.is === is)) said.push(claim);
    }
  }

  left(uid: number) {
    if (this.isSpeech && this.state.players[this.state.current] === uid) this.hurry();
  }

  get mode() {
    return this.state.mode;
  }
  get isNight() {
    return this.state.phase.startsWith("night");
  }
  get isSpeech() {
    return this.state.phase === "daytimeDesc" || this.state.phase === "daytimeLastWords";
  }

  /** The seats of players who are still alive. */
  get living() {
    const { players, dead } = this.state;
    return players.flatMap((_, position) => (dead.includes(position) ? [] : position));
  }

  setMode(me: Account, mode: number) {
    if (!this.isHost(me)) throw new Refusal("只有1号麦可以设置游戏模式");
    this.chooseMode(mode);
  }

  chooseMode(mode: number) {
    if (this.isRunning) throw new Refusal("游戏过程中不能修改游戏模式");
    if (mode !== 1 && mode !== 2) throw new Refusal("不支持的游戏模式");
    changeRoom(this.room, () => void (this.state.mode = mode));
  }

  start(me: Account) {
    const { mode } = this.state;
    const players = this.room.list.map(({ uid }) => uid);
    if (!this.isHost(me)) throw new Refusal("只有1号麦可以开始游戏");
    if (this.isRunning) throw new Refusal("游戏已经开始了");
    if (!mode) throw new Refusal("请先设置游戏模式");
    if (players.some((uid) => !uid)) throw new Refusal("玩家不足9人无法开始游戏");
    this.resetTo("getRole", wolfTimes.getRole + graceOf("getRole"), { players, aid: nextId("wolfGame") });
    this.#say("游戏开始，请抢身份", "wolfStart");
  }

  stop(me: Account, aid: number) {
    if (!this.isHost(me)) throw new Refusal("只有1号麦可以结束游戏");
    if (!this.isRunning || aid !== this.state.aid) throw new Refusal("游戏已经结束了");
    this.breakOff(me);
  }

  /** Ends the turn of the player who speaks. */
  pass({ uid }: Account) {
    const { phase, players, current } = this.state;
    if (!this.isSpeech || uid <= 0 || players[current] !== uid) throw new Refusal("还没轮到你发言");
    if (phase === "daytimeDesc") this.#nextSpeech();
    else this.#nextLastWords();
  }

  /** Lets a wolf reveal himself, which ends the day. */
  explode({ uid }: Account) {
    const { phase, roles } = this.state;
    const seat = this.seatOf(uid);
    if (phase !== "daytimeDesc" || !this.living.includes(seat) || roles[seat] !== "wolf") throw new Refusal("现在不能自爆");
    this.#to("daytimeWolfExplode", { dead: [...this.state.dead, seat], fallen: [seat], current: -1 });
    this.#say(`${numbers([seat])} 自爆，是狼人`);
  }

  /** Starts the next phase. At night each lasts its whole time, or all could tell who has chosen or is dead. */
  #to(phase: Exclude<WolfPhase, "wait">, facts: Partial<WolfGameState> = {}) {
    this.startPhase(phase, wolfTimes[phase] + graceOf(phase), () => void Object.assign(this.state, facts));
  }

  #say(text: string, subType = "wolfNormal", more = {}) {
    sayInRoom(this.room, text, { type: "wolf", subType, ...more });
  }

  #deal() {
    const { mode, bids } = this.state;
    const { roles, won } = dealRoles(this.seats, roleOffers(mode), bids, (seat, offer) => this.#pay(seat, offer));
    this.#to("publishRole", { roles, won });
  }

  /** Charges the player who gets a role. Returns false if he cannot pay. */
  #pay(seat: number, { price }: PricedRole) {
    const who = accounts.get(this.state.players[seat] ?? 0);
    if (!who || who.money < price * 100) return false;
    payFromPurse(who, { price: price * 100, subject: "狼人杀抢身份", fulfill() {} });
    return true;
  }

  #fallAsleep() {
    const { night, count } = this.state;
    if (count >= maxDays || !this.living.some(this.isHere)) return this.#finish("draw");
    const evening = { current: -1, next: [], equals: [], votes: [], fallen: [], done: [], isEvening: false };
    this.#to("night", { ...evening, lastGuarded: night.guarded, night: freshNight() });
    this.#say("天黑请闭眼", "wolfStart");
  }

  /** Calls the roles that are awake. Dead ones are called, too, so that nobody learns who is dead. */
  #wakeNight() {
    this.#to("nightAction");
    this.#say(this.mode === 1 ? "狼人、预言家、守卫请睁眼" : "狼人、预言家请睁眼", "wolfStart");
  }

  /** Wakes the witch after the wolves have chosen their victim. After a tie the victim is random. */
  #wakeWitch() {
    const { night } = this.state;
    const wanted = mostChosenSeats(night.kills);
    const victim = wanted[Math.floor(Math.random() * wanted.length)] ?? -1;
    this.#to("nightAntidote", { night: { ...night, victim }, done: [] });
    this.#say("女巫请睁眼", "wolfStart");
  }

  #findDead() {
    const { night, count, innocent } = this.state;
    const fallen = nightDeaths(night);
    if (fallen.length === 1) innocent.push(...fallen);
    this.#tellDead(fallen, night.poisoned, { next: count === 1 ? fallen : [] });
    this.#say(fallen.length ? `天亮了，昨晚 ${numbers(fallen)} 死亡` : "天亮了，昨晚是平安夜", "wolfStart");
  }

  /** Announces who has died. A hunter among them may shoot, unless he was poisoned. */
  #tellDead(fallen: number[], poisoned = -1, facts: Partial<WolfGameState> = {}) {
    const { dead, roles } = this.state;
    const hunter = fallen.find((seat) => roles[seat] === "hunter" && seat !== poisoned) ?? -1;
    this.#to("daytimePublishDead", { dead: [...new Set([...dead, ...fallen])], fallen, hunter, shot: -1, ...facts });
  }

  /** Waits for a shot after each death while the hunter is unknown, so that nobody learns whether he has died. */
  #afterNews() {
    const { fallen, shot, hunter } = this.state;
    const isOver = hunter < 0 && this.#winner;
    if (!this.#hidesHunter || !fallen.length || shot >= 0 || isOver) return this.#afterShot();
    this.#to("daytimeGun");
    this.#say("出局的如果是猎人，现在可以开枪");
  }

  get #hidesHunter() {
    return this.mode === 2 && !this.state.isHunterKnown;
  }

  #afterShot() {
    const { shot, hunter } = this.state;
    if (shot < 0) return this.#endUnless(() => this.#nextLastWords());
    this.#tellDead([shot], -1, { isHunterKnown: true });
    this.#say(`${numbers([hunter])} 是猎人，开枪带走了 ${numbers([shot])}`);
  }

  get #winner() {
    return wolfWinner(this.living.map((seat) => this.state.roles[seat] as WolfRole));
  }

  #endUnless(goOn: () => void) {
    const winner = this.#winner;
    if (winner) this.#finish(winner);
    else goOn();
  }

  /**
   * Gives the next dead player his last words. After the last one the night begins, or the speeches, next to the dead player.
   */
  #nextLastWords() {
    if (this.#callOnNext("daytimeLastWords", "留遗言")) return;
    if (this.state.isEvening) return this.#fallAsleep();
    const { living } = this;
    const after = this.state.fallen[0] ?? Math.floor(Math.random() * this.seats);
    this.#beginSpeeches([...living.filter((seat) => seat > after), ...living.filter((seat) => seat <= after)]);
  }

  #beginSpeeches(speakers: number[]) {
    this.state.next = speakers;
    this.#nextSpeech();
  }

  #nextSpeech() {
    if (!this.#callOnNext("daytimeDesc", "发言")) this.#to("daytimeStartVote", { current: -1 });
  }

  /** Gives the turn to speak to the next player who has not left. Returns false if none is left. */
  #callOnNext(phase: "daytimeLastWords" | "daytimeDesc", what: string) {
    const { next } = this.state;
    const at = next.findIndex(this.isHere);
    const current = next[at];
    if (current === undefined) return false;
    this.#to(phase, { current, next: next.slice(at + 1) });
    this.#say(`请 ${numbers([current])} ${what}`, "wolfStart");
    return true;
  }

  /** Removes the player with the most votes. After a tie these players speak again; after a second one they stay. */
  #closeVote() {
    const { votes, dead, equals, count, ballots } = this.state;
    const chosen = mostChosenSeats(votes);
    const fallen = chosen.length === 1 ? chosen : [];
    const liveList = this.living.map((position) => ({ position, origin: `${this.state.players[position]}` }));
    this.#to("daytimeVoteResult", {
      dead: [...dead, ...fallen],
      fallen,
      equals: chosen.length > 1 && !equals.length ? chosen : [],
      ballots: [...ballots, { day: count, votes }],
    });
    const deadList = fallen.map((position) => ({ position }));
    this.#say("投票结果", "wolfVoteResult", { msgData: { voteResList: votesOf(this), deadList, liveList } });
  }

  #afterVote() {
    const { equals, fallen } = this.state;
    if (equals.length) return this.#to("daytimePK");
    if (!fallen.length) return this.#fallAsleep();
    Object.assign(this.state, { isEvening: true, next: fallen, hunter: -1, shot: -1 });
    if (this.#hidesHunter) this.#tellDead(fallen);
    else this.#afterShot();
  }

  #finish(winner: Winner) {
    const { players, roles } = this.state;
    for (const [seat, uid] of players.entries()) {
      const side = roles[seat] === "wolf" ? "wolves" : "good";
      if (side === winner) addGameResults(uid, "wolf", { total: 1, win: side === "wolves" ? 1 : 0 });
    }
    this.#to("gameEnd", { winner, current: -1 });
    this.#say(`游戏结束，${winners[winner]}`, "wolfStart");
  }

  /** The role that a player sees on a seat: his own, and a wolf also the other wolves'. */
  #shownRole(position: number, viewer: number): WolfRole | "none" {
    const { roles } = this.state;
    const role = roles[position];
    const isShown = viewer >= 0 && (viewer === position || (role === "wolf" && roles[viewer] === "wolf"));
    return role && isShown ? role : "none";
  }
}

registerRoomGame("wolf", (room, life) => new Wolf(room, life));

/** The werewolf game of a room. Refuses a request if the room has no such game. */
export const requireWolfGame = (room: Room) => requireGame(room, Wolf);
