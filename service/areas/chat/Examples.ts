import type { Weighed } from "./Signs";

/** Which lines have a sign, and what share of each it is: a new line is compared only with those that share one. */
export class Examples {
  /** The lines of a sign stand from its place here up to that of the next one, in their order. */
  readonly #places: Int32Array;
  readonly #next: Int32Array;
  readonly #lines: Int32Array;
  readonly #shares: Float32Array;

  /** `counts` tells how many lines have each sign. */
  constructor(
    counts: readonly number[],
    readonly length: number,
  ) {
    this.#places = new Int32Array(counts.length + 1);
    for (const [sign, count] of counts.entries()) this.#places[sign + 1] = this.#placeOf(sign) + count;
    this.#next = this.#places.slice();
    this.#lines = new Int32Array(this.#placeOf(counts.length));
    this.#shares = new Float32Array(this.#lines.length);
  }

  #placeOf = (sign: number) => this.#places[sign] ?? 0;

  add(line: number, { signs, shares }: Weighed) {
    for (const [index, sign] of signs.entries()) {
      const place = this.#next[sign] ?? 0;
      this.#next[sign] = place + 1;
      this.#lines[place] = line;
      this.#shares[place] = shares[index] ?? 0;
    }
  }

  /** How much each of them is like another line. */
  likenesses({ signs, shares }: Weighed): Float32Array {
    const like = new Float32Array(this.length);
    for (let index = 0; index < signs.length; index++) {
      const sign = signs[index] ?? 0;
      const share = shares[index] ?? 0;
      const to = this.#placeOf(sign + 1);
      for (let place = this.#placeOf(sign); place < to; place++) {
        const line = this.#lines[place] ?? 0;
        like[line] = (like[line] ?? 0) + share * (this.#shares[place] ?? 0);
      }
    }
    return like;
  }

  /** Whether one of the lines from `first` up to `end` has a sign. */
  haveSign(sign: number, first: number, end: number): boolean {
    const next = this.#placeOf(sign + 1);
    let from = this.#placeOf(sign);
    let to = next;
    while (from < to) {
      const middle = (from + to) >> 1;
      if ((this.#lines[middle] ?? 0) < first) from = middle + 1;
      else to = middle;
    }
    return from < next && (this.#lines[from] ?? 0) < end;
  }
}
