import { action, makeAutoObservable, observableRef, observableShallow } from "mobx";
import { sleep } from "../../../../toolkit/timers";
import { readWelcome, type Welcome } from "./Welcome";

/** Its way in, and then its time to be read. */
const largeTime = 750 + 5000;

/** Who came in lately: small banners beside each other, large ones one after the other. */
export class WelcomesModel {
  readonly small: Welcome[] = [];
  large: Welcome | undefined = undefined;
  readonly #waiting: Welcome[] = [];
  readonly #life: AbortSignal;

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable(this, { small: observableShallow, large: observableRef }, { autoBind: true });
  }

  /** Takes what a line brought, whatever kind of line it is. */
  greet(extra: Record<string, unknown>) {
    if (extra.type !== "notify" && extra.type !== "walcome") return;
    const welcome = readWelcome(extra);
    if (!welcome.isLarge) this.small.push(welcome);
    else if (this.large) this.#waiting.push(welcome);
    else this.#show(welcome);
  }

  forget(welcome: Welcome) {
    const at = this.small.indexOf(welcome);
    if (at >= 0) this.small.splice(at, 1);
  }

  #show(welcome: Welcome | undefined) {
    this.large = welcome;
    if (!welcome) return;
    const next = action(() => this.#show(this.#waiting.shift()));
    sleep(largeTime, this.#life).then(next, () => {});
  }
}
