import { makeAutoObservable, reaction, runInAction } from "mobx";
import { maxSearchMs, searchIntervalMs } from "../../../wire/premade";
import type { Push } from "../../../wire/pushes";
import { clock } from "../../base/clock";
import { supportsIdempotency } from "../../base/deployment";
import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { toInt, toObject } from "../../base/read";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import type { WebSocketConnectStatus } from "../../link/SocketCore";
import { VoiceSession } from "../../link/VoiceSession";
import type { Entry } from "../../toolkit/PageStack";
import type { SafePromise } from "../../toolkit/SafePromise";
import { runEvery } from "../../toolkit/timers";
import { tryGame, tryOrder } from "./optionsApi";
import { stopMatch, tryMatch } from "./premadeApi";
import { R } from "./R";

/** How long a search can last, with time for the service to report a match that it was making at the end. */
const maxDuration = maxSearchMs + 2 * searchIntervalMs;

/** A running search for players. It lasts until a room is found or this page closes, whatever closes it. */
export class MatchingModel {
  seconds = 0;
  /** The number of players who have been found. */
  players = 0;
  /** The number of seconds after which other games are offered. Undefined: never. */
  patience: number | undefined;
  /** Ends the search, and enters a room in which the user can play at once. */
  readonly leaveFor: AsyncAction<[what: "game" | "order"]>;
  readonly #entry: Entry<{ category: string; wait?: number | undefined }>;
  readonly #search = clock.start();
  #found: number | undefined;
  #isMatched = false;

  constructor(entry: Entry<{ category: string; wait?: number | undefined }>) {
    this.#entry = entry;
    this.patience = entry.args.wait;
    this.leaveFor = new AsyncAction(async (what) => {
      const rid = await (what === "game" ? tryGame : tryOrder)(entry.life);
      if (rid > 0 && !entry.ended) this.#enter(rid);
    });
    makeAutoObservable(this, { leaveFor: false }, { autoBind: true });
    entry.mayLeave = () => false; // a swipe by mistake would lose the place in the queue
    runEvery(1000, entry.life, this.tick);
    eventCenter.addListener("Websocket.Event.Message", this.handleMessage, entry.life);
    eventCenter.addListener("Websocket.Event.Connect", this.#goOn, entry.life);
    reaction(
      () => this.isTaken,
      (isTaken) => isTaken || this.#goOn("Open"),
      { signal: entry.life },
    );
    if (this.patience === undefined) this.#goOn("Open"); // a reload has opened this page, so the search has to be started again
    if (supportsIdempotency) runEvery(searchIntervalMs, entry.life, () => this.isTaken || this.#goOn("Open"));
    entry.life.addEventListener("abort", () => {
      if (!this.#isMatched && Session.isLogined) stopMatch(entry.args.category);
    });
  }

  get time(): string {
    return [Math.floor(this.seconds / 60), this.seconds % 60].map((part) => `${part}`.padStart(2, "0")).join(" : ");
  }

  /** Whether other games are offered, because the user has waited long. */
  get offersOthers(): boolean {
    return this.seconds >= (this.patience ?? Number.POSITIVE_INFINITY);
  }

  /** Whether the user is in a call or in a game for two. A match does not interrupt it. */
  private get isTaken() {
    return VoiceSession.isCalling || this.#entry.stack.entries.some(({ name }) => name === "/game");
  }

  close() {
    this.#entry.close();
  }

  tick() {
    this.seconds = Math.floor(this.#search.atLeast() / 1000);
    if (!this.isTaken) this.#enterFound();
  }

  handleMessage({ name, data }: Push) {
    if (this.isTaken) return;
    if (name === "match.user.count") this.players = Math.max(this.players, toInt(toObject(data).count));
    if (name === "match.fail") this.#fail(R.string("premade_nobody"));
    if (name === "match.succ") {
      this.#found = toInt(toObject(data).rid);
      this.#enterFound();
    }
  }

  /** Whether the search can go on. Ends it if it is surely over; in doubt, waits for the service's time. */
  #mayGoOn() {
    if (this.#search.atLeast() > maxDuration) this.#fail(R.string("premade_nobody"));
    return this.#search.atMost() <= maxDuration;
  }

  #enterFound() {
    if (!this.#mayGoOn() || this.#found === undefined) return;
    this.#isMatched = true;
    this.#enter(this.#found);
  }

  /** Starts the search again, because the service ends it after a long time without a connection. */
  #goOn: (status: WebSocketConnectStatus) => SafePromise = async (status) => {
    if (status !== "Open" || !this.#mayGoOn()) return;
    const { category } = this.#entry.args;
    const answer = await tryMatch({ category }, this.#entry.life);
    if (this.#entry.ended) return; // matched or stopped while the request waited
    if (answer.is === "started") runInAction(() => (this.patience ??= answer.wait && this.seconds + answer.wait));
    else if (answer.is === "refused" || answer.is === "game.require") this.#fail(answer.text);
  };

  #fail(text: string) {
    this.close();
    Toast.show(text);
  }

  #enter(rid: number) {
    this.close();
    getManager("room").openChatRoomScreenShow(rid);
  }
}
