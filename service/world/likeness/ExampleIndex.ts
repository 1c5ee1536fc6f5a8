import type { FeatureVector, TextFeatures } from "./TextFeatures";

/** An inverted index of the example texts: a new text is compared only with those that share a feature. */
export class ExampleIndex {
  /** Where the texts of each feature begin in `#lines`. They end where those of the next feature begin. */
  readonly #places: Int32Array;
  readonly #next: Int32Array;
  readonly #lines: Int32Array;
  readonly #lengths: Float32Array;

  constructor(
    readonly features: TextFeatures,
    count: number,
  ) {
    const { counts } = features;
    this.#places = new Int32Array(counts.length + 1);
    for (const [feature, count] of counts.entries()) this.#places[feature + 1] = this.#placeOf(feature) + count;
    this.#next = this.#places.slice();
    this.#lines = new Int32Array(this.#placeOf(counts.length));
    this.#lengths = new Float32Array(count);
  }

  #placeOf = (feature: number) => this.#places[feature] ?? 0;

  add(line: number, { features, length }: FeatureVector) {
    this.#lengths[line] = length;
    for (const feature of features) {
      const place = this.#next[feature] ?? 0;
      this.#next[feature] = place + 1;
      this.#lines[place] = line;
    }
  }

  /** How similar each example is to another text. */
  likenesses({ features, shares }: FeatureVector): Float32Array {
    const like = new Float32Array(this.#lengths.length);
    for (let index = 0; index < features.length; index++) {
      const feature = features[index] ?? 0;
      const weight = (shares[index] ?? 0) * (this.features.weights[feature] ?? 0);
      const to = this.#placeOf(feature + 1);
      for (let place = this.#placeOf(feature); place < to; place++) {
        const line = this.#lines[place] ?? 0;
        like[line] = (like[line] ?? 0) + weight / (this.#lengths[line] ?? 1);
      }
    }
    return like;
  }

  /** Whether one of the examples from `first` up to, but not including, `end` has this feature. */
  hasFeature(feature: number, first: number, end: number): boolean {
    const next = this.#placeOf(feature + 1);
    let from = this.#placeOf(feature);
    let to = next;
    while (from < to) {
      const middle = (from + to) >> 1;
      if ((this.#lines[middle] ?? 0) < first) from = middle + 1;
      else to = middle;
    }
    return from < next && (this.#lines[from] ?? 0) < end;
  }
}
