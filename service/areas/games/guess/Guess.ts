/*
 * Runs a game in which the players of a room take turns to draw a word while the others guess it
 * in the chat. The host's start fills a queue of seats; each turn then passes through choosing,
 * drawing and result, and an empty queue leads to the ranking. Phases move on when their time runs
 * out, or sooner when the drawer chooses, leaves, or has no one left to guess. Requests, chat
 * lines and drawings are checked against the phase and the current seat, and change one shared
 * state that is saved with the room. Seat positions, not user ids, index the scores, likes and
 * guesses.
 */
import type { GuessConfig, GuessOperation, GuessRank, GuessSeat } from "../../../../wire/guess";
import type { RoomOperation, Seat } from "../../../../wire/room";
import { minDrawingSeconds } from "../../../../wire/trace/minDrawingSeconds";
import { TraceCodec } from "../../../../wire/trace/TraceCodec";
import { truncateText } from "../../../../wire/truncateText";
import { isContractOnly } from "../../../server/plain";
import { type Account, accounts } from "../../../world/accounts";
import { now, setWorldTimeout } from "../../../world/clock";
import { nextId } from "../../../world/kept";
import { quoteUserText } from "../../../world/quoteUserText";
import { Refusal } from "../../../world/Refusal";
import { numberToSerial } from "../../../world/serials";
import { registerRoomGame, requireGame } from "../../room/activeGames";
import { changeRoom } from "../../room/changeRoom";
import { sayInRoom, sayRuleInRoom } from "../../room/chat";
import { containsWord } from "../../room/containsWord";
import { addGameResults } from "../../room/gameRecords";
import { saveRoom } from "../../room/kept";
import { PhasedGame } from "../../room/PhasedGame";
import type { Room } from "../../room/Room";
import { spellsWord } from "../../room/spellsWord";
import { classifyGuess } from "./classifyGuess";
import { type GuessGameState, initialGuessState } from "./state";
import { type DrawingWord, drawingWordById, guessWords } from "./words";

/** Lengths of the phases, in seconds. The hint comes `hint` seconds after the drawing has begun. */
export const guessTimes = { ready: 3, choose: 15, drawing: 75, hint: 25, result: 12, end: 12 };
const offered = 4;
const codec = new TraceCodec(2);

/** Whether a drawing can be made by hand in this time. Larger ones come from programs, and could block the phones of others. */
function isHandmade(image: string, seconds: number) {
  // Text that cannot be decoded makes the codec throw, and is then refused just like a drawing
  // that is too complex.
  try {
    // Five seconds of tolerance: a drawing that takes at least 30 seconds by hand passes once more
    // than 25 have been spent.
    return minDrawingSeconds(codec.decode(image)) < seconds + 5;
  } catch {
    return false;
  }
}

export class Guess extends PhasedGame<GuessGameState> {
  readonly seats = 8;
  readonly hasAudience = true;
  /**
   * What follows when the time of a phase is over. The usual circle is choose, drawing, result and
   * choose again, until `#goOn` finds nobody left in the queue.
   */
  protected readonly ends = {
    ready: () => this.#goOn(),
    choose: () => this.#chooseForHim(),
    drawing: () => this.startPhase("result", guessTimes.result),
    result: () => this.#goOn(),
    end: () => this.clear(),
  };
  /**
   * `start` reads `drawn` as the last game left it, so it has to outlive the clearing of the
   * state. Otherwise words would soon come again.
   */
  protected override readonly lasting = ["aid", "drawn"] as const;

  /**
   * Does nothing until a hint is scheduled, so it can be called at any time without a check.
   */
  #callOffHint = () => {};

  constructor(room: Room, life: AbortSignal) {
    super(room, life, initialGuessState);
    // The arrow function looks up the field when the game ends. Passing the field itself would
    // call off nothing, because each new hint replaces it.
    life.addEventListener("abort", () => this.#callOffHint(), { once: true });
    // The state can be restored in the middle of a drawing, but a timer is not part of it and has
    // to be set again.
    if (this.state.phase === "drawing") this.#hintLater();
  }

  /** Includes the drawing only for users who come in, because it is too large to send with each guess. */
  config(_: number, isEntry = false): GuessConfig {
    const { phase, count, current, image } = this.state;
    return {
      gu_version: codec.version,
      gu_state: phase,
      gu_count: count,
      gu_current: current,
      ...((isEntry || isContractOnly) && image && { gu_image: image }),
      gu_prompt: this.#prompt,
    };
  }

  seat(seat: Seat): GuessSeat & Partial<Seat> {
    const { position } = seat;
    const { phase, aid, current, scores, right, guesses } = this.state;
    const player = this.playerAt(seat);
    // In the ready phase no turn has been given yet, so nobody is shown as the drawer.
    const isDrawer = this.isRunning && position === current && phase !== "ready";
    return {
      gu_aid: player ? numberToSerial(aid) : "",
      gu_origin: player,
      gu_role: !player ? "audience" : isDrawer ? "drawer" : "guesser",
      gu_score: (player && scores[position]) || 0,
      gu_guess_right: player && right.includes(position) ? 1 : 0,
      gu_guess_text: (player && guesses[position]) || "",
      ...(isDrawer && phase !== "result" && { counter: this.counter }),
      ...this.faceOfAbsent(seat),
    };
  }

  /**
   * The word is only in the message of the result. The messages for choosing and drawing go out
   * while it is secret, and name just the seat.
   */
  phaseMessage(): RoomOperation & { op: GuessOperation } {
    const { phase, current: position, image } = this.state;
    if (phase === "choose") return { op: "game.guess.choose", data: { position } };
    if (phase === "drawing") return { op: "game.guess.draw", data: { position } };
    if (phase === "result") return { op: "game.guess.result", data: { position, image, word: this.word } };
    if (phase === "end") return { op: "game.guess.end", data: this.#ranks() };
    return { op: `game.guess.${phase}` };
  }

  /** Whether the drawer is choosing a word or drawing it. */
  get #isTurn() {
    return this.state.phase === "choose" || this.state.phase === "drawing";
  }

  /** Mutes the drawer, because he could tell the word. */
  hears({ position }: Seat) {
    return this.#isTurn && position === this.state.current ? false : undefined;
  }

  left(uid: number) {
    // An absent drawer would keep all waiting. If he was choosing, `#chooseForHim` then passes the
    // turn on; if he was drawing, the result is shown. When somebody else leaves, he may have been
    // the last one still guessing.
    if (this.#isTurn && this.#isDrawer(uid)) this.hurry();
    else this.#closeWhenAllKnow();
  }

  /** How long the drawer has been drawing, in seconds. */
  get spent() {
    // Counts back from the end of the phase: with 50 seconds left, 75 - 50 gives 25. The value has
    // a meaning only while the phase is drawing.
    return guessTimes.drawing - (this.state.until - now()) / 1000;
  }

  takesDrawing({ uid }: Account, image: string) {
    // Phase and drawer are checked before the costly decoding. Late drawings and those of other
    // people give false, not an error.
    if (this.state.phase !== "drawing" || !this.#isDrawer(uid)) return false;
    if (!isHandmade(image, this.spent)) throw new Refusal("画面太复杂了，请撤销几笔");
    // Each image is the whole drawing so far, so it replaces the one before.
    this.state.image = image;
    saveRoom(this.room); // keeps the drawing for users who enter later, even after a restart
    return true;
  }

  silenceOf(uid: number) {
    return this.#isTurn && this.#isDrawer(uid) ? "轮到你画画，不能发言" : undefined;
  }

  /** Keeps the word out of the chat. The drawer may send emotes, but no text. */
  takesLine(who: Account, text: string, isEmote = false) {
    const { phase, guesses } = this.state;
    const position = this.seatOf(who.uid);
    const silence = this.silenceOf(who.uid);
    if (silence && !isEmote) throw new Refusal(silence);
    // Comes before the return for those who know the word, since they are the ones who could tell
    // it. This also covers the emotes of the drawer.
    if (this.tells(who, text)) throw new Refusal("不能把答案说出来哦");
    // Outside the drawing phase, and for those who already know the word, the line is ordinary
    // chat.
    if (phase !== "drawing" || this.#knows(who.uid)) return false;
    const line = classifyGuess(text, this.word);
    if (line === "many") throw new Refusal("一次只猜一个词哦");
    // A listener has no seat to score for, and if his line passed, everyone could read the word.
    if (line === "word" && position < 0) throw new Refusal("不能把答案说出来哦");
    if (line === "word") this.#praise(who.uid, position);
    else if (line === "guess" && position >= 0)
      changeRoom(this.room, () => void (guesses[position] = truncateText(text.trim(), 8)));
    // True means that the game has used up the line. It must not appear in the chat, as it
    // contains the word.
    return line === "word";
  }

  /** Whether a user's text or new name could reveal the word. False for users who do not know the word. */
  tells({ uid }: Account, text?: string) {
    if (!this.#isTurn || !this.#knows(uid)) return false;
    const { phase, offers } = this.state;
    // While the drawer is choosing, any of the offered words may become the secret, so all of them
    // are guarded.
    const secrets = phase === "choose" ? offers.map((id) => drawingWordById(id)?.word ?? "") : [this.word];
    // Without a text, the answer is true for everyone who knows the word.
    return text === undefined || secrets.some((word) => spellsWord(text, word));
  }

  /**
   * `right` holds only positions of seats, so a listener, whose position is negative, never counts
   * as knowing.
   */
  #knows = (uid: number) => this.#isDrawer(uid) || this.state.right.includes(this.seatOf(uid));

  get word() {
    return drawingWordById(this.state.word)?.word ?? "";
  }

  start(who: Account) {
    if (!this.isHost(who)) throw new Refusal("只有1号麦可以开始游戏");
    if (this.isRunning) throw new Refusal("游戏正在进行中");
    const players = this.room.list.map(({ uid }) => uid);
    // `players` keeps the zeros of empty seats so that its index stays the position, and only
    // `seats` leaves them out: uids 7, 0, 9, 4, 5 give the seats 0, 2, 3, 4.
    const seats = players.flatMap((uid, position) => (uid ? position : []));
    if (seats.length < 4) throw new Refusal("玩家不足4人无法开始游戏");
    // Remembers at most half of the words as used, the latest ones. With 100 words the last 50 are
    // barred, and the others can be offered.
    const drawn = this.state.drawn.slice(-guessWords.length / 2);
    this.resetTo("ready", guessTimes.ready, { players, aid: nextId("guessGame"), next: seats, drawn });
  }

  stop(who: Account, aid: number) {
    if (!this.isHost(who)) throw new Refusal("只有1号麦可以结束游戏");
    // The id ties the request to one game, so that a delayed one cannot end the next game.
    if (!this.isRunning || aid !== this.state.aid) throw new Refusal("游戏尚未开始");
    this.breakOff(who);
  }

  /** Words for the drawer to choose from, new ones on each request. After his choice, only the chosen word. */
  wordsFor({ uid }: Account, aid: number) {
    const { phase } = this.state;
    if (aid !== this.state.aid || !this.#isDrawer(uid)) throw new Refusal("还没轮到你画");
    if (phase === "drawing") return { word: this.word };
    if (phase !== "choose") throw new Refusal("现在不能选词");
    // Copies only these two fields, because an entry also holds the finished drawing and the kind.
    return this.#offer().map(({ id, word }) => ({ id, word }));
  }

  choose({ uid }: Account, aid: number, id: number) {
    if (this.state.phase !== "choose" || aid !== this.state.aid || !this.#isDrawer(uid)) throw new Refusal("现在不能选词");
    // Only the latest offer counts, as each request for words replaces the one before.
    if (!this.state.offers.includes(id)) throw new Refusal("请从给出的词里选择");
    this.#draw(id);
  }

  like({ uid, name }: Account) {
    const { phase, current, fans, likes } = this.state;
    if (phase !== "result" || !this.room.visitors.has(uid)) throw new Refusal("现在不能点赞");
    if (this.#isDrawer(uid)) throw new Refusal("不能给自己点赞");
    fans.push(uid);
    // `current` still points to the drawer during the result; it moves only when the next turn
    // begins.
    likes[current] = (likes[current] ?? 0) + 1;
    saveRoom(this.room);
    sayInRoom(this.room, "觉得画得真棒，点了个赞", { type: "guess", subType: "thumbsUp", uid, name });
  }

  /**
   * Empty seats are stored as 0, so without the first check a uid of 0 would match one of them.
   */
  #isDrawer = (uid: number) => uid > 0 && this.state.players[this.state.current] === uid;

  #offer() {
    const { drawn, offers } = this.state;
    const names = this.room.list.map(({ name }) => name).join(" ");
    // Leaves out words that occur in the name of the room or of someone on a seat, where the
    // guessers could read them.
    const isHidden = ({ word }: DrawingWord) => !containsWord(`${this.room.config.name} ${names}`, word);
    // Leaving out the current offers makes a second request bring different words.
    const left = guessWords.filter((word) => !drawn.includes(word.id) && !offers.includes(word.id) && isHidden(word));
    const first = Math.floor(Math.random() * left.length);
    const step = Math.floor(left.length / offered); // large steps, as similar words are next to each other in the list
    // Goes round the end of the list: with 100 words left and a start at 90, the step is 25 and
    // the indexes are 90, 15, 40 and 65. If no word is left, the index is NaN and the choice stays
    // empty.
    const choice = Array.from({ length: offered }, (_, index) => left[(first + index * step) % left.length] ?? []).flat();
    this.state.offers = choice.map(({ id }) => id);
    saveRoom(this.room);
    return choice;
  }

  /** Gives the turn to draw to the next player who has not left. After the last one the game ends with the ranking. */
  #goOn() {
    const { next, count, word } = this.state;
    const at = next.findIndex(this.isHere);
    if (at < 0) return this.#finish();
    // Absent players before the chosen one lose their turn for good: if 1 has left, the queue 1,
    // 2, 3 becomes current 2 and next 3. The count grows only if the last turn had a word, so a
    // drawer who left while choosing does not use up a number.
    const turn = { current: next[at], next: next.slice(at + 1), count: word ? count + 1 : count };
    // Scores and likes are missing here on purpose, because they add up over all turns.
    const empty = { word: 0, offers: [], isHinted: false, image: "", guesses: [], right: [], fans: [] };
    this.startPhase("choose", guessTimes.choose, () => Object.assign(this.state, turn, empty));
  }

  #chooseForHim() {
    if (!this.isHere(this.state.current)) return this.#goOn();
    const [first] = this.state.offers;
    // Takes the first word of his last offer, a new one if he never asked, and word 1 if no word
    // can be offered.
    this.#draw(first ?? this.#offer()[0]?.id ?? 1);
  }

  #draw(word: number) {
    this.startPhase("drawing", guessTimes.drawing, () => Object.assign(this.state, { word, drawn: [...this.state.drawn, word] }));
    // Must follow `startPhase`, because the hint is timed from the end of the new phase.
    this.#hintLater();
  }

  #hintLater() {
    this.#callOffHint();
    const { count, until } = this.state;
    const hint = () => {
      // The count differs between turns with a word, so a leftover timer cannot give the hint in a
      // later drawing.
      if (this.state.phase === "drawing" && this.state.count === count)
        changeRoom(this.room, () => void (this.state.isHinted = true));
    };
    // The hint is due 50 seconds before the end. A fresh drawing has 75 left, which gives 25;
    // after a restart with 60 left, the wait is 10.
    this.#callOffHint = setWorldTimeout(until - now() - (guessTimes.drawing - guessTimes.hint) * 1000, hint);
  }

  get #prompt() {
    const { phase, word, isHinted } = this.state;
    const { kind } = drawingWordById(word) ?? {};
    return phase === "drawing" ? `${this.word.length}个字${isHinted ? `，${kind}` : ""}` : "";
  }

  /** Gives a player three, two, then one point for a right guess, and the drawer one for each. */
  #praise(uid: number, position: number) {
    const { right, scores, guesses, current } = this.state;
    // Read before the player is added to `right`: 0 earlier guesses give 3 points, 1 gives 2, and
    // 2 or more give 1.
    const gain = Math.max(1, 3 - right.length);
    changeRoom(this.room, () => {
      right.push(position);
      // The text at a seat is shown to all, so the points stand there instead of the word.
      guesses[position] = `+${gain}`;
      scores[position] = (scores[position] ?? 0) + gain;
      scores[current] = (scores[current] ?? 0) + 1;
    });
    sayInRoom(this.room, "猜对了！", { type: "guess", subType: "right", uid, name: accounts.get(uid)?.name });
    this.#closeWhenAllKnow();
  }

  #closeWhenAllKnow() {
    const { phase, players, current, right } = this.state;
    const isGuessing = (position: number) => position !== current && this.isHere(position) && !right.includes(position);
    // Leaves two more seconds of drawing instead of ending at once. This also happens if no
    // guesser is present any more.
    if (phase === "drawing" && !players.some((_, position) => isGuessing(position))) this.hurry(2000);
  }

  #finish() {
    const ranks = this.#ranks();
    // The ranking is built from the players of the start, so those who left early get their result
    // recorded, too.
    for (const { origin, score, thumbs_up } of ranks) addGameResults(origin, "guess", { total: 1, score, thumbs_up });
    this.startPhase("end", guessTimes.end);
    const best = ranks.slice(0, 3).map(({ name, score }, index) => `第${index + 1}名${quoteUserText(name)}${score}分`);
    sayRuleInRoom(this.room, `游戏结束，${best.join("，")}`);
  }

  #ranks(): GuessRank[] {
    const { players, scores, likes } = this.state;
    // Empty seats are dropped here, while `position` is still the index in `players`; after the
    // sorting it could no longer find the scores.
    const ranks = players.flatMap((origin, position) => {
      const { name = "", icon = "" } = accounts.get(origin) ?? {};
      return origin ? { origin, icon, name, score: scores[position] ?? 0, thumbs_up: likes[position] ?? 0 } : [];
    });
    // Likes decide between equal scores. Players equal in both stay in the order of their seats.
    return ranks.sort((one, other) => other.score - one.score || other.thumbs_up - one.thumbs_up);
  }
}

registerRoomGame("guess", (room, life) => new Guess(room, life));

/** The drawing game of a room. Refuses a request if the room has no such game. */
export const requireGuessGame = (room: Room) => requireGame(room, Guess);
