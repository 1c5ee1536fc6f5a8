import { signsOf } from "./signsOf";

/** What people say with much the same meaning. */
export interface Kind {
  /** The number of its sort: good news, questions, … */
  sort: number;
  examples: readonly string[];
}

/** The signs of a line by their numbers, and what share of it each is. */
interface Weighed {
  signs: number[];
  shares: number[];
}

/** A sign that is everywhere tells no two examples apart. */
const common = 400;

/** Between so many examples others may go on. */
const step = 200;

/** Learns from examples what people mean. A line is of the kind whose examples together are like it, one of them very much, and whose sort it is. */
export class Recognizer {
  readonly #numbers = new Map<string, number>();
  /** Of each sign: the rarer, the more. */
  readonly #weights: number[] = [];
  /** The examples of a sign stand from its place here up to that of the next one. */
  #places = new Int32Array();
  #examples = new Int32Array();
  #shares = new Float32Array();
  readonly #kindOf: Int32Array;
  /** Of all examples of a kind together. */
  readonly #lengths: Float64Array;
  readonly #sorts: number;
  /** How much each sign speaks for each sort, sign by sign. */
  #speaks = new Float32Array();
  readonly #learning = this.#learn();

  constructor(readonly kinds: readonly Kind[]) {
    this.#kindOf = Int32Array.from(kinds.flatMap(({ examples }, kind) => examples.map(() => kind)));
    this.#sorts = 1 + Math.max(...kinds.map(({ sort }) => sort));
    this.#lengths = new Float64Array(kinds.length);
  }

  /** Learns a little, and tells whether anything is left. Whoever wants to recognize a line before that waits for the rest. */
  learnOn = () => !this.#learning.next().done;

  *#learn() {
    const lines: Set<string>[] = [];
    const counts = new Map<string, number>();
    for (const example of this.kinds.flatMap(({ examples }) => examples)) {
      const line = signsOf(example);
      for (const sign of line) counts.set(sign, (counts.get(sign) ?? 0) + 1);
      if (lines.push(line) % step === 0) yield;
    }
    const places = [0];
    for (const [sign, count] of counts) {
      if (count < 2) continue; // it says nothing of another line
      this.#numbers.set(sign, this.#weights.length);
      this.#weights.push(Math.log(lines.length / count));
      places.push((places.at(-1) ?? 0) + count);
    }
    this.#places = Int32Array.from(places);
    this.#examples = new Int32Array(places.at(-1) ?? 0);
    this.#shares = new Float32Array(this.#examples.length);
    this.#speaks = new Float32Array(this.#weights.length * this.#sorts);
    yield;
    const examples: Weighed[] = [];
    for (const line of lines) if (examples.push(this.#weigh(line)) % step === 0) yield;
    this.#note(examples);
    yield* this.#learnSorts(examples);
  }

  /** Of length 1, so that long lines say no more than short ones. */
  #weigh(line: Set<string>): Weighed {
    const signs: number[] = [];
    let square = 0;
    for (const name of line) {
      const sign = this.#numbers.get(name);
      if (sign === undefined) continue;
      signs.push(sign);
      square += (this.#weights[sign] ?? 0) ** 2;
    }
    const length = Math.sqrt(square) || 1;
    return { signs, shares: signs.map((sign) => (this.#weights[sign] ?? 0) / length) };
  }

  #note(examples: Weighed[]) {
    const next = this.#places.slice();
    for (const [example, { signs, shares }] of examples.entries())
      for (let index = 0; index < signs.length; index++) {
        const sign = signs[index] ?? 0;
        const place = next[sign] ?? 0;
        next[sign] = place + 1;
        this.#examples[place] = example;
        this.#shares[place] = shares[index] ?? 0;
      }
    for (let sign = 0; sign < this.#weights.length; sign++) {
      let [last, sum] = [-1, 0];
      const close = () => last >= 0 && (this.#lengths[last] = (this.#lengths[last] ?? 0) + sum ** 2);
      for (let place = this.#places[sign] ?? 0; place < (this.#places[sign + 1] ?? 0); place++) {
        const kind = this.#kindOf[this.#examples[place] ?? 0] ?? 0; // they come kind by kind
        if (kind !== last) {
          close();
          [last, sum] = [kind, 0];
        }
        sum += this.#shares[place] ?? 0;
      }
      close();
    }
  }

  /** Each mistake moves the signs of an example a little towards its sort, and away from the others. */
  *#learnSorts(examples: Weighed[]) {
    const count = this.#sorts;
    for (let turn = 0, at = 0; turn < examples.length; turn++) {
      at = (at + 2741) % examples.length; // neighbours are alike
      const { signs, shares } = examples[at] as Weighed;
      const steps = this.#chances(examples[at] as Weighed);
      const sort = this.kinds[this.#kindOf[at] ?? 0]?.sort ?? 0;
      steps[sort] = (steps[sort] ?? 0) - 1;
      const pace = 3 - (2 * turn) / examples.length; // the more it knows, the less one example changes
      for (let index = 0; index < signs.length; index++) {
        const from = (signs[index] ?? 0) * count;
        const share = pace * (shares[index] ?? 0);
        for (let sort = 0; sort < count; sort++)
          this.#speaks[from + sort] = (this.#speaks[from + sort] ?? 0) - share * (steps[sort] ?? 0);
      }
      if (turn % step === 0) yield;
    }
  }

  /** How likely each sort is. */
  #chances({ signs, shares }: Weighed): Float64Array {
    const count = this.#sorts;
    const sums = new Float64Array(count);
    for (let index = 0; index < signs.length; index++) {
      const from = (signs[index] ?? 0) * count;
      const share = shares[index] ?? 0;
      for (let sort = 0; sort < count; sort++) sums[sort] = (sums[sort] ?? 0) + share * (this.#speaks[from + sort] ?? 0);
    }
    const chances = sums.map(Math.exp);
    const all = chances.reduce((sum, chance) => sum + chance);
    return chances.map((chance) => chance / all);
  }

  /** How near each kind is to a line, and how likely each sort. */
  recognize(line: string): { near: Float64Array; sorts: Float64Array } {
    while (this.learnOn());
    const { signs, shares } = this.#weigh(signsOf(line));
    const sorts = this.#chances({ signs, shares });
    const together = new Float64Array(this.kinds.length);
    const likeness = new Float64Array(this.#kindOf.length);
    for (let index = 0; index < signs.length; index++) {
      const sign = signs[index] ?? 0;
      const [from, to] = [this.#places[sign] ?? 0, this.#places[sign + 1] ?? 0];
      for (let place = from; place < to; place++) {
        const example = this.#examples[place] ?? 0;
        const kind = this.#kindOf[example] ?? 0;
        const like = (shares[index] ?? 0) * (this.#shares[place] ?? 0);
        together[kind] = (together[kind] ?? 0) + like;
        if (to - from < common) likeness[example] = (likeness[example] ?? 0) + like;
      }
    }
    const nearest = new Float64Array(this.kinds.length);
    for (let example = 0; example < likeness.length; example++) {
      const kind = this.#kindOf[example] ?? 0;
      nearest[kind] = Math.max(nearest[kind] ?? 0, likeness[example] ?? 0);
    }
    const near = together.map(
      (sum, kind) =>
        sum / Math.sqrt(this.#lengths[kind] || 1) +
        (nearest[kind] ?? 0) ** 3 +
        0.3 * Math.sqrt(sorts[this.kinds[kind]?.sort ?? 0] ?? 0),
    );
    return { near, sorts };
  }
}
