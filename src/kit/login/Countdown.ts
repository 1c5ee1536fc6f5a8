import { makeAutoObservable } from "mobx";
import { clock } from "../../base/clock";
import { anySignal } from "../../toolkit/anySignal";
import { runEvery } from "../../toolkit/timers";

/** Counts seconds down to 0 by the clock, also while the phone sleeps. A clock set back adds none. */
export class Countdown {
  left = 0;
  #seconds = 0;
  #begun = clock.start();
  #run = new AbortController();

  constructor(readonly life: AbortSignal) {
    makeAutoObservable(this, { life: false }, { autoBind: true });
  }

  start(seconds: number) {
    this.#run.abort();
    this.#run = new AbortController();
    this.#seconds = seconds;
    this.#begun = clock.start();
    this.left = seconds;
    runEvery(1000, anySignal(this.life, this.#run.signal), this.tick);
  }

  tick() {
    this.left = Math.max(0, Math.min(this.left - 1, Math.round(this.#seconds - this.#begun.atMost() / 1000)));
    if (!this.left) this.#run.abort();
  }
}
