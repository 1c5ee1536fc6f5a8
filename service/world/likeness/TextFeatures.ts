import { featureCount } from "./textFeaturesOf";

/** The features of a text, as indices into `weights`. `shares` is a vector of length 1, so that long texts do not count more. */
export interface FeatureVector {
  features: number[];
  shares: number[];
  /** The length of the vector of weights, by which `shares` are already divided. */
  length: number;
}

/** How many texts are processed before other work may run. */
export const textBatchSize = 200;

/** The features by which texts are compared. The rarer a feature, the higher its weight. */
export class TextFeatures {
  /** The index of each feature in `weights`, or -1 if fewer than two texts have it: such a feature cannot connect texts. */
  readonly #places = new Int32Array(featureCount).fill(-1);
  readonly weights: number[] = [];
  /** The number of texts with each feature. */
  readonly counts: number[] = [];

  constructor(readonly featuresOf: (line: string) => number[]) {}

  /** Counts the features of all texts. Returns those of each text as indices. */
  *train(lines: readonly string[]): Generator<void, number[][]> {
    const all: number[][] = [];
    const counts = new Int32Array(featureCount);
    for (const line of lines) {
      const features = this.#featuresIn(line);
      for (const feature of features) counts[feature] = (counts[feature] ?? 0) + 1;
      if (all.push(features) % textBatchSize === 0) yield;
    }
    for (let feature = 0; feature < featureCount; feature++) {
      const count = counts[feature] ?? 0;
      if (count < 2) continue;
      this.#places[feature] = this.counts.length;
      this.counts.push(count);
      this.weights.push(Math.log(lines.length / count));
    }
    yield;
    for (const [line, features] of all.entries()) {
      all[line] = this.#placesOf(features);
      if (line % textBatchSize === 0) yield;
    }
    return all;
  }

  read = (line: string) => this.weigh(this.#placesOf(this.#featuresIn(line)));

  /** The distinct features of a text. */
  #featuresIn = (line: string) => [...new Set(this.featuresOf(line))];

  #placesOf = (features: readonly number[]) =>
    features.map((feature) => this.#places[feature] ?? -1).filter((place) => place >= 0);

  weigh(features: number[]): FeatureVector {
    const weights = features.map((feature) => this.weights[feature] ?? 0);
    const length = Math.sqrt(weights.reduce((sum, weight) => sum + weight * weight, 0)) || 1;
    return { features, shares: weights.map((weight) => weight / length), length };
  }
}
