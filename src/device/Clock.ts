/**
 * The service's time, and how long something lasts. A phone's clock can be put right at any moment, and the time of a page stands
 * still while many phones sleep. So what both say counts as a guess, until the service tells the time again.
 */
export class Clock {
  /** The service's time when this page began; undefined until the service has told. */
  #begin: number | undefined;
  /** Milliseconds of sleep that the service knows of. */
  #slept = 0;
  /** How far this phone's clock was before `passed` when the service last told the time. */
  #lead = Date.now() - performance.now();
  readonly #kept: { lead: number };
  #hear = () => {};
  /** The service has told the time on this page. */
  readonly told = new Promise<void>((done) => (this.#hear = done));

  /** `kept`: how far this phone's clock was ahead of the service's, as a page before this one may have learnt. */
  constructor(kept = { lead: 0 }) {
    this.#kept = kept;
  }

  /** Milliseconds that have passed for certain. A phone that has slept learns with the service's next word for how long. */
  get passed() {
    return performance.now() + this.#slept;
  }

  /** The same for who would rather count too much: a phone's clock that is ahead of the page has gone on in its sleep. */
  get perhapsPassed() {
    return this.passed + this.#doubt;
  }

  get #doubt() {
    return Math.max(0, Date.now() - this.passed - this.#lead);
  }

  /** Whole milliseconds by the service's clock. */
  get now() {
    return this.#begin === undefined ? Date.now() - this.#kept.lead : Math.floor(this.#begin + this.perhapsPassed);
  }

  /** The same for who would rather count too little: a clock that has jumped ahead may as well have been put right. */
  get nowAtLeast() {
    return Math.floor(this.now - (this.#begin === undefined ? 0 : this.#doubt));
  }

  /** `now` in whole seconds, as the service counts them. */
  get unix() {
    return Math.floor(this.now / 1000);
  }

  /** Whether that time of the service's is over for certain. Before the service has told the time, none is. */
  isOver(time: number) {
    return this.#begin !== undefined && this.#begin + this.passed > time;
  }

  /** Whether a kept time of the service's lies less than so many milliseconds away. One to come was kept by a clock that was wrong. */
  isNear(time: number, ms: number) {
    return Math.abs(this.now - time) < ms;
  }

  /** The service has told its time, which is exact to `grain` milliseconds. */
  tell(time: number, grain = 1) {
    if (!Number.isFinite(time)) return;
    const known = (this.#begin ?? Number.NEGATIVE_INFINITY) + this.passed;
    const now = Math.min(Math.max(known, time), time + grain - 1); // the same second told twice moves nothing
    if (this.#begin !== undefined) this.#slept += Math.min(Math.max(0, now - known), this.#doubt);
    this.#begin = now - this.passed;
    this.#hear();
    this.#lead = Date.now() - this.passed;
    const lead = Date.now() - Math.floor(now);
    if (Math.abs(lead - this.#kept.lead) > 2 * grain) this.#kept.lead = lead;
  }
}
