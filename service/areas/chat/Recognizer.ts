import { signsOf } from "./signsOf";

/** What people say with much the same meaning. */
export interface Kind {
  /** The number of its sort: good news, questions, … */
  sort: number;
  examples: readonly string[];
}

/** Where a sign was found, with what share of a line it was there. */
class Sign {
  readonly kinds: number[] = [];
  readonly shares: number[] = [];
  readonly examples: number[] = [];
  readonly exampleShares: number[] = [];

  constructor(
    readonly id: number,
    readonly count: number,
    /** The rarer, the more. */
    readonly weight: number,
  ) {}

  /** Examples come kind by kind. */
  note(kind: number, example: number, share: number) {
    const last = this.kinds.length - 1;
    if (this.kinds[last] === kind) this.shares[last] = (this.shares[last] ?? 0) + share;
    else {
      this.kinds.push(kind);
      this.shares.push(share);
    }
    this.examples.push(example);
    this.exampleShares.push(share);
  }
}

interface Weighed {
  signs: Sign[];
  shares: number[];
}

/** A sign that is everywhere tells no two examples apart. */
const common = 400;

/** Learns from examples what people mean. A line is of the kind whose examples together are like it, one of them very much, and whose sort it is. */
export class Recognizer {
  readonly #signs = new Map<string, Sign>();
  /** The kind of each example. */
  readonly #kindOf: number[];
  readonly #lengths: Float64Array;
  readonly #sorts: number;
  /** How much each sign speaks for each sort, sign by sign. */
  readonly #speaks: Float64Array;

  constructor(readonly kinds: readonly Kind[]) {
    this.#kindOf = kinds.flatMap(({ examples }, kind) => examples.map(() => kind));
    this.#sorts = 1 + Math.max(...kinds.map(({ sort }) => sort));
    const lines = kinds.flatMap(({ examples }) => examples.map(signsOf));
    const counts = new Map<string, number>();
    for (const line of lines) for (const name of line) counts.set(name, (counts.get(name) ?? 0) + 1);
    // what was there only once says nothing of another line
    for (const [name, count] of counts)
      if (count > 1) this.#signs.set(name, new Sign(this.#signs.size, count, Math.log(lines.length / count)));

    const examples = lines.map((line) => this.#weigh(line));
    for (const [example, { signs, shares }] of examples.entries())
      for (const [at, sign] of signs.entries()) sign.note(this.#kindOf[example] ?? 0, example, shares[at] ?? 0);
    this.#lengths = new Float64Array(kinds.length);
    for (const { kinds, shares } of this.#signs.values())
      for (const [at, kind] of kinds.entries()) this.#lengths[kind] = (this.#lengths[kind] ?? 0) + (shares[at] ?? 0) ** 2;
    this.#speaks = new Float64Array(this.#signs.size * this.#sorts);
    this.#learnSorts(examples);
  }

  /** Of length 1, so that long lines say no more than short ones. */
  #weigh(line: Set<string>): Weighed {
    const signs: Sign[] = [];
    const shares: number[] = [];
    let square = 0;
    for (const name of line) {
      const sign = this.#signs.get(name);
      if (!sign) continue;
      signs.push(sign);
      shares.push(sign.weight);
      square += sign.weight ** 2;
    }
    const length = Math.sqrt(square) || 1;
    return { signs, shares: shares.map((share) => share / length) };
  }

  /** Each mistake moves the signs of an example a little towards its sort, and away from the others. */
  #learnSorts(examples: Weighed[]) {
    const count = this.#sorts;
    for (const pace of [8, 5]) {
      for (let turn = 0, at = 0; turn < examples.length; turn++) {
        at = (at + 2741) % examples.length; // neighbours are alike
        const { signs, shares } = examples[at] as Weighed;
        const steps = this.#chances(examples[at] as Weighed);
        const sort = this.kinds[this.#kindOf[at] ?? 0]?.sort ?? 0;
        steps[sort] = (steps[sort] ?? 0) - 1;
        for (let index = 0; index < signs.length; index++) {
          const [from, share] = [(signs[index]?.id ?? 0) * count, pace * (shares[index] ?? 0)];
          for (let sort = 0; sort < count; sort++)
            this.#speaks[from + sort] = (this.#speaks[from + sort] ?? 0) - share * (steps[sort] ?? 0);
        }
      }
    }
  }

  /** How likely each sort is. */
  #chances({ signs, shares }: Weighed): Float64Array {
    const count = this.#sorts;
    const sums = new Float64Array(count);
    for (let index = 0; index < signs.length; index++) {
      const [from, share] = [(signs[index]?.id ?? 0) * count, shares[index] ?? 0];
      for (let sort = 0; sort < count; sort++) sums[sort] = (sums[sort] ?? 0) + share * (this.#speaks[from + sort] ?? 0);
    }
    const chances = sums.map(Math.exp);
    const all = chances.reduce((sum, chance) => sum + chance);
    return chances.map((chance) => chance / all);
  }

  /** How near each kind is to a line, and how likely each sort. */
  recognize(line: string): { near: Float64Array; sorts: Float64Array } {
    const weighed = this.#weigh(signsOf(line));
    const sorts = this.#chances(weighed);
    const near = new Float64Array(this.kinds.length);
    const likeness = new Float64Array(this.#kindOf.length);
    for (const [index, sign] of weighed.signs.entries()) {
      const share = weighed.shares[index] ?? 0;
      for (const [at, kind] of sign.kinds.entries()) near[kind] = (near[kind] ?? 0) + share * (sign.shares[at] ?? 0);
      if (sign.count > common) continue;
      for (const [at, example] of sign.examples.entries())
        likeness[example] = (likeness[example] ?? 0) + share * (sign.exampleShares[at] ?? 0);
    }
    const nearest = new Float64Array(this.kinds.length);
    for (const [example, like] of likeness.entries()) {
      const kind = this.#kindOf[example] ?? 0;
      if (like > (nearest[kind] ?? 0)) nearest[kind] = like;
    }
    return {
      near: near.map(
        (sum, kind) =>
          sum / Math.sqrt(this.#lengths[kind] || 1) +
          (nearest[kind] ?? 0) ** 3 +
          0.3 * Math.sqrt(sorts[this.kinds[kind]?.sort ?? 0] ?? 0),
      ),
      sorts,
    };
  }
}
