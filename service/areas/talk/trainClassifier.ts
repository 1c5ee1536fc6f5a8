import { type FeatureVector, TextFeatures, textBatchSize } from "../../world/likeness/TextFeatures";
import { sequenceFeaturesOf } from "../../world/likeness/textFeaturesOf";

/** The learning rate, at first and at the end. */
const [firstPace, lastPace] = [6, 1];
const rounds = 2;
/** Training moves on by this many examples each time, because neighbours are similar. A large prime, so that all are used. */
const stride = 2741;
/** Smaller errors are not corrected. */
const minError = 0.005;

/** Trains a classifier: from examples of each class (`sorts`) it learns how likely a text belongs to each. */
export function* trainClassifier(sorts: readonly (readonly string[])[]): Generator<void, (line: string) => Float64Array> {
  const count = sorts.length;
  const sortOf = sorts.flatMap((lines, sort) => lines.map(() => sort));
  const features = new TextFeatures((line) => sequenceFeaturesOf(line, 3));
  const lines = yield* features.train(sorts.flat());
  /** For each feature one weight for each class. */
  const weights = new Float32Array(features.counts.length * count);

  function chancesOf({ features, shares }: FeatureVector): Float64Array {
    const sums = new Float64Array(count);
    for (let index = 0; index < features.length; index++) {
      const from = (features[index] ?? 0) * count;
      const share = shares[index] ?? 0;
      for (let sort = 0; sort < count; sort++) sums[sort] = (sums[sort] ?? 0) + share * (weights[from + sort] ?? 0);
    }
    const chances = sums.map(Math.exp);
    const all = chances.reduce((sum, chance) => sum + chance);
    return chances.map((chance) => chance / all);
  }

  /** Corrects the weights of a text's features, so that its own class becomes likelier and wrong ones less likely. */
  function correct(line: FeatureVector, own: number, pace: number) {
    const mistakes = chancesOf(line);
    mistakes[own] = (mistakes[own] ?? 0) - 1;
    const mistaken: number[] = [];
    for (let sort = 0; sort < count; sort++) if (Math.abs(mistakes[sort] ?? 0) > minError) mistaken.push(sort);
    for (let index = 0; index < line.features.length; index++) {
      const from = (line.features[index] ?? 0) * count;
      const share = pace * (line.shares[index] ?? 0);
      for (let at = 0; at < mistaken.length; at++) {
        const sort = mistaken[at] ?? 0;
        weights[from + sort] = (weights[from + sort] ?? 0) - share * (mistakes[sort] ?? 0);
      }
    }
  }

  const turns = rounds * lines.length;
  for (let turn = 0, at = 0; turn < turns; turn++) {
    at = (at + stride) % lines.length;
    correct(features.weigh(lines[at] ?? []), sortOf[at] ?? 0, firstPace + ((lastPace - firstPace) * turn) / turns);
    if (turn % textBatchSize === 0) yield;
  }
  return (line) => chancesOf(features.read(line));
}
