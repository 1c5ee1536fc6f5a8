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
import type { DrawingTool } from "./board/ControlBar";
import { Sketch } from "./board/Sketch";
import { guessApi, loadWords, type Word } from "./guessApi";
import { guessControls } from "./guessControls";
import { R } from "./R";
import { readGuessPlayer, readGuessRecord } from "./records";
import { registerGuessEvents } from "./registerGuessEvents";

/** The fields of the room's state that concern the board. */
interface Shown {
  moment: string;
  image: string;
}

/** The drawing game as one visitor sees it. */
export class GuessGame implements RoomGame {
  readonly rules = "k24";
  readonly hasAudience = true;
  /** The words that the user can choose from in this turn, and the chosen one. */
  words: Word[] = [];
  word = "";
  /** The drawing of another player. */
  trace: Trace | undefined = undefined;
  /** Likes for the drawing that was shown last. */
  likes = 0;
  readonly sketch = new Sketch(() => this.#tell());
  /** The tool whose choices are open over the page. */
  tool: DrawingTool | undefined = undefined;
  /** Whether the drawer has not touched the board or a tool since he chose his word. */
  hasJustChosen = false;
  /** Whether this connection has received the whole drawing. The drawing in the room's state may be older then. */
  #hasSeen = false;
  /** Whether no new phase of the game has begun since the last reconnect. */
  #isBack = false;
  readonly #life: AbortSignal;
  /** Sends the drawing, at most as often as the service allows. The last one always arrives. */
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
    registerGuessEvents(this, life);
  }

  get game() {
    return readGuessRecord(this.room.config);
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
  /** The drawer can neither speak nor write while he chooses and draws: he knows the word. */
  get isSilent() {
    return this.isDrawer && (this.game.phase === "choose" || this.game.phase === "drawing");
  }
  get silence() {
    return this.isSilent ? "" : undefined;
  }
  get draws() {
    return this.isDrawer && this.game.phase === "drawing";
  }
  /** The seat whose turn it is. */
  get drawer(): RoomPosition | undefined {
    return this.room.positions[this.game.current];
  }
  get codec() {
    return new TraceCodec(this.game.version);
  }

  /** Decodes a drawing. Returns undefined if it is malformed. */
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
    this.hasJustChosen = false;
  }

  closesFirst() {
    return this.tool && (() => this.open());
  }

  async loadWords() {
    const moment = this.#moment;
    const { words, word } = await loadWords(this.room.rid, this.aid, this.#life);
    if (moment === this.#moment) runInAction(() => Object.assign(this, words.length ? { words } : word && { word }));
  }

  async choose({ id, word }: Word) {
    this.hasJustChosen = true;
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

  /** Handles a tap on a seat. If its player left during the game, opens his card, as he may come back. */
  tap(seat: RoomPosition) {
    const { uid } = readGuessPlayer(seat);
    return seat.uid || !uid || uid === Session.uid ? handleSeatTap(this.room, seat) : showProfileCard(this.room, uid, true);
  }

  /** The text below the board: the word for its drawer, a hint for the others. */
  get prompt(): { label: string; text: string; isOwn: boolean } | undefined {
    const { phase, prompt } = this.game;
    if (phase !== "drawing") return undefined;
    if (this.isDrawer && this.word) return { label: R.string("room_desc_word"), text: this.word, isOwn: true };
    return prompt ? { label: R.string("room_prompt_word"), text: prompt, isOwn: false } : undefined;
  }

  /** Clears the board when a new phase begins. Shows what was drawn before the user entered the room. */
  #follow = ({ moment, image }: Shown, before?: Shown) =>
    runInAction(() => {
      if (moment !== before?.moment) this.#startPhase();
      if (!image || image === before?.image) return;
      if (!this.isDrawer) this.trace = this.#hasSeen ? this.trace : this.read(image);
      else if (!before) this.sketch.reset(this.read(image)); // only at first: later the drawer's own sketch is newer
    });

  #startPhase() {
    // a drawing received since the reconnect belongs to this phase, which began while the user was offline
    this.#hasSeen &&= this.#isBack;
    this.#isBack = false;
    if (!this.#hasSeen) this.trace = undefined;
    this.tool = undefined;
    if (this.game.phase === "result") this.likes = 0;
    if (this.game.phase !== "drawing") this.words = [];
    if (this.game.phase === "choose") this.word = "";
    this.sketch.reset();
  }

  /** Loads the drawer's words, again until it succeeds, because his turn would pass without them. */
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

  /** Sends the whole drawing as it is now. One that does not arrive is sent again, unless it is refused. */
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
