import type { Signs, WeightedSigns } from "./Signs";

/** An inverted index of the example texts: a new text is compared only with those that share a sign. */
export class Examples {
  /** Where the texts of each sign begin in `#lines`. They end where those of the next sign begin. */
  readonly #places: Int32Array;
  readonly #next: Int32Array;
  readonly #lines: Int32Array;
  readonly #lengths: Float32Array;

  constructor(
    readonly signs: Signs,
    count: number,
  ) {
    const { counts } = signs;
    this.#places = new Int32Array(counts.length + 1);
    for (const [sign, count] of counts.entries()) this.#places[sign + 1] = this.#placeOf(sign) + count;
    this.#next = this.#places.slice();
    this.#lines = new Int32Array(this.#placeOf(counts.length));
    this.#lengths = new Float32Array(count);
  }

  #placeOf = (sign: number) => this.#places[sign] ?? 0;

  add(line: number, { signs, length }: WeightedSigns) {
    this.#lengths[line] = length;
    for (const sign of signs) {
      const place = this.#next[sign] ?? 0;
      this.#next[sign] = place + 1;
      this.#lines[place] = line;
    }
  }

  /** How similar each example is to another text. */
  likenesses({ signs, shares }: WeightedSigns): Float32Array {
    const like = new Float32Array(this.#lengths.length);
    for (let index = 0; index < signs.length; index++) {
      const sign = signs[index] ?? 0;
      const weight = (shares[index] ?? 0) * (this.signs.weights[sign] ?? 0);
      const to = this.#placeOf(sign + 1);
      for (let place = this.#placeOf(sign); place < to; place++) {
        const line = this.#lines[place] ?? 0;
        like[line] = (like[line] ?? 0) + weight / (this.#lengths[line] ?? 1);
      }
    }
    return like;
  }

  /** Whether one of the examples from `first` up to, but not including, `end` has this sign. */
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
