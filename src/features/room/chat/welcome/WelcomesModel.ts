import { action, makeAutoObservable, observableRef, observableShallow } from "mobx";
import { oneOf } from "../../../../base/read";
import { runAfter } from "../../../../toolkit/timers";
import { isRoomVisible } from "../../page/isRoomVisible";
import { readWelcome, type Welcome } from "./Welcome";

/** How lines call themselves that tell who came in. */
const greetings = ["notify", "walcome"] as const;
/** Its way in, and then its time to be read. */
const largeTime = 750 + 5000;
/** Nobody reads more small banners at a time, and each moves on its own. */
const smallOnes = 2;
/** Whose small banner waits behind all these is no news any more when his turn comes, unless a board names him. */
const mostWaiting = 3;

/** Who came in lately: two small banners below each other, each large one after the other. */
export class WelcomesModel {
  readonly small: Welcome[] = [];
  large: Welcome | undefined = undefined;
  readonly #waiting = { small: [] as Welcome[], large: [] as Welcome[] };
  readonly #life: AbortSignal;

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable(this, { small: observableShallow, large: observableRef }, { autoBind: true });
  }

  /** Takes what a line brought, whatever kind of line it is. */
  greet(extra: Record<string, unknown>) {
    if (!oneOf(greetings, extra.type) || !isRoomVisible()) return; // his line in the chat tells it, too
    const welcome = readWelcome(extra);
    const waiting = this.#waiting[welcome.isLarge ? "large" : "small"];
    waiting.push(welcome);
    this.#showNext();
    const oldest = waiting.findIndex(({ isLarge, rank }) => !isLarge && !rank);
    if (oldest >= 0 && waiting.length > mostWaiting) waiting.splice(oldest, 1);
  }

  forget(welcome: Welcome) {
    const at = this.small.indexOf(welcome);
    if (at >= 0) this.small.splice(at, 1);
    this.#showNext();
  }

  #showNext() {
    const { small, large } = this.#waiting;
    this.small.push(...small.splice(0, smallOnes - this.small.length));
    if (this.large || !large.length) return;
    this.large = large.shift();
    const end = action(() => {
      this.large = undefined;
      this.#showNext();
    });
    runAfter(largeTime, this.#life, end);
  }
}
