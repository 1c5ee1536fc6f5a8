import { manySigns } from "./signsOf";

/** The signs of a text, as indices into `weights`. `shares` is a vector of length 1, so that long texts do not count more. */
export interface WeightedSigns {
  signs: number[];
  shares: number[];
  /** The length of the vector of weights, by which `shares` are already divided. */
  length: number;
}

/** How many texts are processed before other work may run. */
export const linesPerTurn = 200;

/** The signs (features) by which texts are compared. The rarer a sign, the higher its weight. */
export class Signs {
  /** The index of each sign in `weights`, or -1 if fewer than two texts have it: such a sign cannot connect texts. */
  readonly #places = new Int32Array(manySigns).fill(-1);
  readonly weights: number[] = [];
  /** The number of texts with each sign. */
  readonly counts: number[] = [];

  constructor(readonly signsOf: (line: string) => number[]) {}

  /** Counts the signs of all texts. Returns those of each text as indices. */
  *train(lines: readonly string[]): Generator<void, number[][]> {
    const all: number[][] = [];
    const counts = new Int32Array(manySigns);
    for (const line of lines) {
      const signs = this.#signsIn(line);
      for (const sign of signs) counts[sign] = (counts[sign] ?? 0) + 1;
      if (all.push(signs) % linesPerTurn === 0) yield;
    }
    for (let sign = 0; sign < manySigns; sign++) {
      const count = counts[sign] ?? 0;
      if (count < 2) continue;
      this.#places[sign] = this.counts.length;
      this.counts.push(count);
      this.weights.push(Math.log(lines.length / count));
    }
    yield;
    for (const [line, signs] of all.entries()) {
      all[line] = this.#placesOf(signs);
      if (line % linesPerTurn === 0) yield;
    }
    return all;
  }

  read = (line: string) => this.weigh(this.#placesOf(this.#signsIn(line)));

  /** The distinct signs of a text. */
  #signsIn = (line: string) => [...new Set(this.signsOf(line))];

  #placesOf = (signs: readonly number[]) => signs.map((sign) => this.#places[sign] ?? -1).filter((place) => place >= 0);

  weigh(signs: number[]): WeightedSigns {
    const weights = signs.map((sign) => this.weights[sign] ?? 0);
    const length = Math.sqrt(weights.reduce((sum, weight) => sum + weight * weight, 0)) || 1;
    return { signs, shares: weights.map((weight) => weight / length), length };
  }
}
