import { manySigns } from "./signsOf";

/** The signs of a line by their places, and what share of it each is: together of length 1, so that long lines say no more than short ones. */
export interface Weighed {
  signs: number[];
  shares: number[];
}

/** Between so many lines others may go on. */
export const step = 200;

/** What lines are known by: the rarer a sign, the more it says. */
export class Signs {
  /** Where each sign stands among those that more than one line has; the others say nothing of another line. */
  readonly #places = new Int32Array(manySigns).fill(-1);
  readonly #weights: number[] = [];
  /** How many lines have each sign. */
  readonly counts: number[] = [];
  /** In which line each sign was met last. */
  readonly #met = new Int32Array(manySigns);
  #line = 0;

  constructor(readonly signsOf: (line: string) => number[]) {}

  *learn(lines: readonly string[]): Generator<void, Weighed[]> {
    const all: number[][] = [];
    const counts = new Int32Array(manySigns);
    for (const line of lines) {
      const signs = this.#signsIn(line);
      for (const sign of signs) counts[sign] = (counts[sign] ?? 0) + 1;
      if (all.push(signs) % step === 0) yield;
    }
    for (let sign = 0; sign < manySigns; sign++) {
      const count = counts[sign] ?? 0;
      if (count < 2) continue;
      this.#places[sign] = this.counts.length;
      this.counts.push(count);
      this.#weights.push(Math.log(lines.length / count));
    }
    yield;
    const weighed: Weighed[] = [];
    for (const signs of all) if (weighed.push(this.#weigh(signs)) % step === 0) yield;
    return weighed;
  }

  weigh = (line: string) => this.#weigh(this.#signsIn(line));

  /** Each one once. */
  #signsIn(line: string): number[] {
    this.#line++;
    return this.signsOf(line).filter((sign) => {
      const isNew = this.#met[sign] !== this.#line;
      this.#met[sign] = this.#line;
      return isNew;
    });
  }

  #weigh(all: number[]): Weighed {
    const signs: number[] = [];
    const shares: number[] = [];
    let square = 0;
    for (const sign of all) {
      const place = this.#places[sign] ?? -1;
      if (place < 0) continue;
      const weight = this.#weights[place] ?? 0;
      signs.push(place);
      shares.push(weight);
      square += weight * weight;
    }
    const length = Math.sqrt(square) || 1;
    for (let index = 0; index < shares.length; index++) shares[index] = (shares[index] ?? 0) / length;
    return { signs, shares };
  }
}
