import { compareStructural, computedStruct, makeAutoObservable, observableRef, reaction, runInAction } from "mobx";
import type { Trace } from "../../../../../wire/trace/Trace";
import { TraceCodec } from "../../../../../wire/trace/TraceCodec";
import { isOutcomeUnknown, isRefusal } from "../../../../base/requests/XhrError";
import { Session } from "../../../../base/session/Session";
import { showError } from "../../../../kit/dialogs/Toast";
import type { SafePromise } from "../../../../toolkit/SafePromise";
import { runAfter, sleep, throttleAsync } from "../../../../toolkit/timers";
import { handleSeatTap } from "../../seatMenu/handleSeatTap";
import { showProfileCard } from "../../seatMenu/showProfileCard";
import type { ChatRoomData } from "../../session/ChatRoomData";
import type { RoomBarButton, RoomGame } from "../../session/games";
import { latestGameId } from "../../session/latestGameId";
import type { RoomPosition } from "../../session/records";
import { announceGuess } from "./announceGuess";
import type { DrawingTool } from "./board/ControlBar";
import { Sketch } from "./board/Sketch";
import { guessApi, loadWords, type WordChoice } from "./guessApi";
import { guessControls } from "./guessControls";
import { R } from "./R";
import { readGuess, readGuessPlayer } from "./records";

/** What the room's state says of the board. */
interface Shown {
  moment: string;
  image: string;
}

/** The drawing game as one visitor sees it. */
export class GuessGame implements RoomGame {
  readonly rules = "k24";
  readonly hasAudience = true;
  /** To choose from, and the chosen one: the user's own, of this turn alone. */
  words: WordChoice[] = [];
  word = "";
  /** What another one draws, or has drawn. */
  trace: Trace | undefined = undefined;
  /** Of the drawing that was shown last. */
  likes = 0;
  readonly sketch = new Sketch(() => this.#tell());
  /** Whose choices stand open over the page. */
  tool: DrawingTool | undefined = undefined;
  /** Over this line to the room he was shown the whole drawing: the room's state may bring an older one. */
  #hasSeen = false;
  /** The line is new, and he has heard of no other moment since. */
  #isBack = false;
  readonly #life: AbortSignal;
  /** One drawing after the other, as many as the service takes: the last one always arrives. */
  readonly #tell: () => SafePromise;

  constructor(
    readonly room: ChatRoomData,
    life: AbortSignal,
  ) {
    this.#life = life;
    this.#tell = throttleAsync(200, life, () => this.#send());
    makeAutoObservable(
      this,
      { room: false, sketch: false, game: computedStruct, words: observableRef, trace: observableRef },
      { autoBind: true },
    );
    const follow = { signal: life, fireImmediately: true };
    reaction(() => ({ moment: this.#moment, image: this.game.image }), this.#follow, { ...follow, equals: compareStructural });
    reaction(
      () => this.isSilent && this.#moment,
      (turn) => turn && this.#findWords(),
      follow,
    );
    const beginLine = () => {
      this.#hasSeen = false;
      this.#isBack = true;
    };
    room.events.addListener("room.line", beginLine, life);
    announceGuess(this, life);
  }

  get game() {
    return readGuess(this.room.config);
  }
  get isRunning() {
    return this.game.isRunning;
  }
  get #moment() {
    return `${this.aid} ${this.game.count} ${this.game.phase} ${this.game.current}`;
  }
  get aid() {
    return latestGameId(this.room.positions.map((seat) => readGuessPlayer(seat).aid));
  }
  get isDrawer() {
    return this.room.position !== undefined && readGuessPlayer(this.room.position).role === "drawer";
  }
  /** He knows the word, and would tell it. */
  get isSilent() {
    return this.isDrawer && (this.game.phase === "choose" || this.game.phase === "drawing");
  }
  get silence() {
    return this.isSilent ? "" : undefined;
  }
  get draws() {
    return this.isDrawer && this.game.phase === "drawing";
  }
  /** Whose turn it is. */
  get drawer(): RoomPosition | undefined {
    return this.room.positions[this.game.current];
  }
  get codec() {
    return new TraceCodec(this.game.version);
  }

  /** A drawing that cannot be read is left out alone. */
  read(image: string): Trace | undefined {
    try {
      return this.codec.decode(image);
    } catch (error) {
      console.warn("A drawing that cannot be read", error);
      return undefined;
    }
  }

  show(trace: Trace | undefined) {
    this.#hasSeen = true;
    this.trace = trace;
  }

  noteLike() {
    this.likes++;
  }

  open(tool?: DrawingTool) {
    this.tool = tool;
  }

  closesFirst() {
    return this.tool && (() => this.open());
  }

  async loadWords() {
    const moment = this.#moment;
    const { words, word } = await loadWords(this.room.rid, this.aid, this.#life);
    if (moment === this.#moment) runInAction(() => Object.assign(this, words.length ? { words } : word && { word }));
  }

  async choose({ id, word }: WordChoice) {
    await guessApi.choose(this.room.rid, this.aid, id);
    runInAction(() => (this.word = word));
  }

  mayTalk() {
    return this.isSilent ? false : undefined;
  }

  controls(usual: RoomBarButton[]): RoomBarButton[] {
    return guessControls(this, usual);
  }

  lineExtra() {
    return { is_guess: this.game.phase === "drawing" ? 1 : 0 };
  }

  /** Who has left his seat while the game runs is still known there, and may come back. */
  tap(seat: RoomPosition) {
    const { uid } = readGuessPlayer(seat);
    return seat.uid || !uid || uid === Session.uid ? handleSeatTap(this.room, seat) : showProfileCard(this.room, uid, true);
  }

  /** What stands below the board: the word for its drawer, and for the others what they may know of it. */
  get prompt(): { label: string; text: string; isOwn: boolean } | undefined {
    const { phase, prompt } = this.game;
    if (phase !== "drawing") return undefined;
    if (this.isDrawer && this.word) return { label: R.string("room_desc_word"), text: this.word, isOwn: true };
    return prompt ? { label: R.string("room_prompt_word"), text: prompt, isOwn: false } : undefined;
  }

  /** Each moment begins with an empty board, or with what was drawn before the user came. */
  #follow = ({ moment, image }: Shown, before?: Shown) =>
    runInAction(() => {
      if (moment !== before?.moment) this.#beginAnew();
      if (!image || image === before?.image) return;
      if (!this.isDrawer) this.trace = this.#hasSeen ? this.trace : this.read(image);
      else if (!before) this.sketch.reset(this.read(image)); // from then on he is ahead of it
    });

  #beginAnew() {
    this.#hasSeen &&= this.#isBack; // then it is of this moment, which had begun while he had no line
    this.#isBack = false;
    if (!this.#hasSeen) this.trace = undefined;
    this.tool = undefined;
    if (this.game.phase === "result") this.likes = 0;
    if (this.game.phase !== "drawing") this.words = [];
    if (this.game.phase === "choose") this.word = "";
    this.sketch.reset();
  }

  /** Without them his turn would pass: he gets them as soon as his line is back. */
  #findWords(): SafePromise;
  async #findWords() {
    const moment = this.#moment;
    while (this.isSilent && this.#moment === moment && !this.#life.aborted) {
      try {
        return await this.loadWords();
      } catch (error) {
        if (!isOutcomeUnknown(error)) return showError(error);
        await sleep(1000, this.#life).catch(() => {});
      }
    }
  }

  /** The whole drawing as it is now. One that does not arrive goes out again, unless it is refused. */
  async #send() {
    if (!this.draws) return;
    try {
      await this.room.socket.entered();
      await this.room.chat.sendGuessImage(this.codec.encode(this.sketch.trace));
    } catch (error) {
      if (isRefusal(error)) return showError(error);
      console.warn("A drawing waits", error);
      runAfter(1000, this.#life, this.#tell);
    }
  }
}
