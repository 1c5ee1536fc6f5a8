/** Measures the milliseconds since its start, although phones sleep and their clocks jump. */
export interface Stopwatch {
  /** What has passed for certain. To end something for good. */
  atLeast(): number;
  /** The same with all that the phone may have slept. To hide or to refresh something. */
  atMost(): number;
}

/**
 * The service's time, and how long something lasts.
 * A phone's clock that has run ahead of its page has slept, or was put forward. Only the response to a later request tells which.
 */
export class Clock {
  /** The service's time when this page began; undefined until the service has told. */
  #begin: number | undefined;
  /** Milliseconds of sleep that the service knows of. */
  #slept = 0;
  /** How far this phone's clock is before `#passed`, without the doubt. */
  #lead = Date.now() - performance.now();
  /** All milliseconds of doubt that the service has resolved so far. */
  #cleared = 0;
  readonly #kept: { lead: number };
  #resolveTold = () => {};
  /** The service has told the time on this page. */
  readonly told = new Promise<void>((done) => (this.#resolveTold = done));

  /** `kept`: how far this phone's clock was ahead of the service's, as a page before this one may have learnt. */
  constructor(kept = { lead: 0 }) {
    this.#kept = kept;
  }

  get #passed() {
    return performance.now() + this.#slept;
  }

  /** Milliseconds by which the phone's clock has run ahead of its page since then. */
  get #doubt() {
    return Math.max(0, Date.now() - this.#passed - this.#lead);
  }

  /** Measures a duration. `mayBeOld`: its start may have waited while the phone slept. */
  start({ mayBeOld = false } = {}): Stopwatch {
    const [page, slept, cleared, before] = [performance.now(), this.#slept, this.#cleared, mayBeOld ? 0 : this.#doubt];
    const atLeast = () => performance.now() - page + Math.max(0, this.#slept - slept - before);
    const stillBefore = () => Math.max(0, before - (this.#cleared - cleared));
    return { atLeast, atMost: () => atLeast() + Math.max(0, this.#doubt - stillBefore()) };
  }

  /** Whole milliseconds by the service's clock. To show a time, or to write it down. */
  get now() {
    return this.#begin === undefined ? Date.now() - this.#kept.lead : Math.floor(this.#begin + this.#passed + this.#doubt);
  }

  /** The earliest that it can be now. For countdowns, which must not end by a jump of the clock. */
  get nowAtLeast() {
    return Math.floor(this.now - (this.#begin === undefined ? 0 : this.#doubt));
  }

  /** `now` in whole seconds, as the service counts them. */
  get unix() {
    return Math.floor(this.now / 1000);
  }

  /** Whether that time of the service's is over for certain. Before the service has told the time, none is. */
  isOver(time: number) {
    return this.#begin !== undefined && this.#begin + this.#passed > time;
  }

  /** Whether a kept time of the service's lies less than so many milliseconds away. One to come was kept by a clock that was wrong. */
  isNear(time: number, ms: number) {
    return Math.abs(this.now - time) < ms;
  }

  /** Takes over the service's time, exact to `grain` milliseconds. `asked`: since its request left. */
  tell(time: number, grain = 1, asked = this.start()) {
    if (!Number.isFinite(time)) return;
    const doubt = this.#doubt;
    const since = asked.atMost() - asked.atLeast();
    const known = (this.#begin ?? Number.NEGATIVE_INFINITY) + this.#passed;
    const now = Math.min(Math.max(known, time), time + grain - 1 + asked.atLeast()); // the same second told twice moves nothing
    const slept = this.#begin === undefined ? 0 : Math.min(Math.max(0, now - known), doubt);
    const left = Math.min(doubt - slept, since);
    this.#slept += slept;
    this.#cleared += doubt - left;
    this.#begin = now - this.#passed;
    this.#lead = Date.now() - this.#passed - left;
    this.#resolveTold();
    const lead = Date.now() - this.now;
    if (Math.abs(lead - this.#kept.lead) > 2 * grain) this.#kept.lead = lead;
  }
}
