import { action, makeAutoObservable, observableRef, observableShallow } from "mobx";
import { oneOf } from "../../../../base/read";
import { runAfter } from "../../../../toolkit/timers";
import { isRoomVisible } from "../../page/isRoomVisible";
import { readWelcome, type Welcome } from "./Welcome";

/** Types of the messages that greet a new visitor. */
const greetings = ["notify", "walcome"] as const;
/** How long a large banner lasts, in milliseconds: the time to slide in and the time to be read. */
const largeTime = 750 + 5000;
const maxSmall = 2;
/** Small banners that may wait. Beyond that the oldest one is dropped, unless its guest has a rank. */
const maxWaiting = 3;

/** Banners of new visitors: two small ones at a time, large ones one after the other. */
export class WelcomesModel {
  readonly small: Welcome[] = [];
  large: Welcome | undefined = undefined;
  readonly #waiting = { small: [] as Welcome[], large: [] as Welcome[] };
  readonly #life: AbortSignal;

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable(this, { small: observableShallow, large: observableRef }, { autoBind: true });
  }

  /** Takes the fields of any message, and shows a banner if it greets a visitor. */
  greet(extra: Record<string, unknown>) {
    if (!oneOf(greetings, extra.type) || !isRoomVisible()) return; // the chat greets the visitor in any case
    const welcome = readWelcome(extra);
    const waiting = this.#waiting[welcome.isLarge ? "large" : "small"];
    waiting.push(welcome);
    this.#showNext();
    const oldest = waiting.findIndex(({ isLarge, rank }) => !isLarge && !rank);
    if (oldest >= 0 && waiting.length > maxWaiting) waiting.splice(oldest, 1);
  }

  forget(welcome: Welcome) {
    const at = this.small.indexOf(welcome);
    if (at >= 0) this.small.splice(at, 1);
    this.#showNext();
  }

  #showNext() {
    const { small, large } = this.#waiting;
    this.small.push(...small.splice(0, maxSmall - this.small.length));
    if (this.large || !large.length) return;
    this.large = large.shift();
    const end = action(() => {
      this.large = undefined;
      this.#showNext();
    });
    runAfter(largeTime, this.#life, end);
  }
}
