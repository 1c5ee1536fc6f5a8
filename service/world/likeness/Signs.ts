import { manySigns } from "./signsOf";

/** The signs of a line by their places, and what share of it each is: together of length 1, so that long lines say no more than short ones. */
export interface WeightedSigns {
  signs: number[];
  shares: number[];
  /** What the weights of its signs were divided by. */
  length: number;
}

/** Between so many lines others may go on. */
export const linesPerTurn = 200;

/** What lines are known by: the rarer a sign, the more it says. */
export class Signs {
  /** Where each sign stands among those that more than one line has; the others say nothing of another line. */
  readonly #places = new Int32Array(manySigns).fill(-1);
  readonly weights: number[] = [];
  /** How many lines have each sign. */
  readonly counts: number[] = [];

  constructor(readonly signsOf: (line: string) => number[]) {}

  /** Gives the signs of each line, by their places. */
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

  /** Each one once. */
  #signsIn = (line: string) => [...new Set(this.signsOf(line))];

  #placesOf = (signs: readonly number[]) => signs.map((sign) => this.#places[sign] ?? -1).filter((place) => place >= 0);

  weigh(signs: number[]): WeightedSigns {
    const weights = signs.map((sign) => this.weights[sign] ?? 0);
    const length = Math.sqrt(weights.reduce((sum, weight) => sum + weight * weight, 0)) || 1;
    return { signs, shares: weights.map((weight) => weight / length), length };
  }
}
