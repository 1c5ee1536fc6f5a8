import { ExampleIndex } from "./ExampleIndex";
import { type FeatureVector, TextFeatures, textBatchSize } from "./TextFeatures";
import { textFeaturesOf } from "./textFeaturesOf";

/** A section to which a text may belong. */
interface Likely {
  part: number;
  /** The share of the text's features that the examples of the section have, too. */
  cover: number;
  /** How much less similar the text is to this section than to the best one. */
  behind: number;
}

/** How many examples of a section count, since a single one may be similar by chance. */
const examplesThatCount = 3;
/** How many of the best sections are returned. The right one is hardly ever beyond them. */
const maxSections = 6;

/** Learns from the examples of each section. Returns a function that finds the sections most similar to a text. */
export function* trainSectionFinder(parts: readonly (readonly string[])[]): Generator<void, (line: string) => Likely[]> {
  const features = new TextFeatures(textFeaturesOf);
  const lines = yield* features.train(parts.flat());
  const examples = new ExampleIndex(features, lines.length);
  for (const [index, line] of lines.entries()) {
    examples.add(index, features.weigh(line));
    if (index % textBatchSize === 0) yield;
  }
  /** Where the examples of each section begin, and at last where all end. */
  const starts = [0];
  for (const { length } of parts) starts.push((starts.at(-1) ?? 0) + length);
  const startOf = (part: number) => starts[part] ?? 0;

  function nearnesses(weighed: FeatureVector): number[] {
    const like = examples.likenesses(weighed);
    const nearest = new Float64Array(examplesThatCount);
    return parts.map((_, part) => {
      nearest.fill(0);
      const end = startOf(part + 1);
      for (let example = startOf(part); example < end; example++) {
        const one = like[example];
        if (one) keepLargest(nearest, one);
      }
      return nearest.reduce((sum, one) => sum + one) / examplesThatCount;
    });
  }

  const coverOf = (part: number, { features, shares }: FeatureVector) =>
    features.reduce((sum, feature, index) => {
      const isSaid = examples.hasFeature(feature, startOf(part), startOf(part + 1));
      return isSaid ? sum + (shares[index] ?? 0) ** 2 : sum;
    }, 0);

  return (line) => {
    const weighed = features.read(line);
    const near = nearnesses(weighed);
    const nearest = new Float64Array(maxSections);
    for (const one of near) keepLargest(nearest, one);
    const [first = 0, last = 0] = [nearest[0], nearest.at(-1)];
    return near.flatMap((one, part) =>
      one && one >= last ? [{ part, cover: coverOf(part, weighed), behind: first - one }] : [],
    );
  };
}

/** Inserts a value into the sorted list of the largest ones, if it belongs there. */
function keepLargest(largest: Float64Array, value: number) {
  for (let at = 0, rest = value; at < largest.length; at++) {
    const held = largest[at] ?? 0;
    if (rest <= held) continue;
    largest[at] = rest;
    rest = held;
  }
}
