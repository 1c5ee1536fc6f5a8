/** Measures the milliseconds since its start, although phones sleep and their clocks jump. */
export interface Stopwatch {
  /** The time that has certainly passed. Use it to end something for good. */
  atLeast(): number;
  /** The longest time that may have passed, with possible sleep. Use it to hide or refresh something. */
  atMost(): number;
}

/**
 * The service's time, and how long something lasts. If the phone's clock is ahead of the page, the phone has slept or its clock
 * was changed; only a later response tells which.
 */
export class Clock {
  /** The service's time when this page started; undefined until the service has told it. */
  #begin: number | undefined;
  /** Milliseconds that the phone has slept, as far as responses have confirmed it. */
  #slept = 0;
  /** How far the phone's clock is ahead of `#passed`, without `#doubt`. */
  #lead = Date.now() - performance.now();
  /** Milliseconds of `#doubt` that responses have resolved so far. */
  #cleared = 0;
  readonly #kept: { lead: number };
  #resolveTold = () => {};
  /** Resolves once the service has told the time on this page. */
  readonly told = new Promise<void>((done) => (this.#resolveTold = done));

  /** `kept`: how far the phone's clock is ahead of the service's, stored by an earlier page. */
  constructor(kept = { lead: 0 }) {
    this.#kept = kept;
  }

  get #passed() {
    return performance.now() + this.#slept;
  }

  /** Milliseconds by which the phone's clock has run ahead of the page: sleep, or a changed clock. */
  get #doubt() {
    return Math.max(0, Date.now() - this.#passed - this.#lead);
  }

  /** Starts to measure a duration. `mayBeOld`: it may have begun before the phone slept. */
  start({ mayBeOld = false } = {}): Stopwatch {
    const [page, slept, cleared, before] = [performance.now(), this.#slept, this.#cleared, mayBeOld ? 0 : this.#doubt];
    const atLeast = () => performance.now() - page + Math.max(0, this.#slept - slept - before);
    const stillBefore = () => Math.max(0, before - (this.#cleared - cleared));
    return { atLeast, atMost: () => atLeast() + Math.max(0, this.#doubt - stillBefore()) };
  }

  /** The service's time in whole milliseconds. Use it to show or store a time. */
  get now() {
    return this.#begin === undefined ? Date.now() - this.#kept.lead : Math.floor(this.#begin + this.#passed + this.#doubt);
  }

  /** The earliest possible time. For countdowns, which must not end when the clock jumps. */
  get nowAtLeast() {
    return this.#begin === undefined ? this.now : Math.floor(this.#begin + this.#passed);
  }

  /** `now` in whole seconds, as the service counts them. */
  get unix() {
    return Math.floor(this.now / 1000);
  }

  /** Whether a time by the service's clock has certainly passed. False until the service has told the time. */
  isOver(time: number) {
    return this.#begin !== undefined && this.#begin + this.#passed > time;
  }

  /** Whether a stored time is less than `ms` away. A wrong clock may have stored one in the future. */
  isNear(time: number, ms: number) {
    return Math.abs(this.now - time) < ms;
  }

  /** Takes over the service's time, exact to `grain` milliseconds. `asked`: started when the request was sent. */
  tell(time: number, grain = 1, asked = this.start()) {
    if (!Number.isFinite(time)) return;
    const doubt = this.#doubt;
    const since = asked.atMost() - asked.atLeast();
    const known = (this.#begin ?? Number.NEGATIVE_INFINITY) + this.#passed;
    const now = Math.min(Math.max(known, time), time + grain - 1 + asked.atLeast()); // keeps the known time if it may be right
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
