import { Signs, step } from "./Signs";
import { signsOf } from "./signsOf";

export interface Nearest {
  part: number;
  /** 1 stands for a line that three examples say just so. */
  likeness: number;
}

/** One example may be like a line by chance: it counts with the next two of its part. */
const together = 3;

/** Learns from the examples of each part which of them another line is most like. It is surer of it the farther all others are. */
export function* learnParts(parts: readonly (readonly string[])[]): Generator<void, (line: string) => Nearest> {
  const partOf = parts.flatMap((examples, part) => examples.map(() => part));
  const signs = new Signs(signsOf);
  const examples = yield* signs.learn(parts.flat());
  /** The examples of a sign stand from its place here up to that of the next one. */
  const places = new Int32Array(signs.counts.length + 1);
  for (const [sign, count] of signs.counts.entries()) places[sign + 1] = (places[sign] ?? 0) + count;
  const having = new Int32Array(places.at(-1) ?? 0);
  const shares = new Float32Array(having.length);
  const next = places.slice();
  for (const [example, weighed] of examples.entries()) {
    for (const [index, sign] of weighed.signs.entries()) {
      const place = next[sign] ?? 0;
      next[sign] = place + 1;
      having[place] = example;
      shares[place] = weighed.shares[index] ?? 0;
    }
    if (example % step === 0) yield;
  }

  function likenesses(line: string): Float32Array {
    const weighed = signs.weigh(line);
    const like = new Float32Array(examples.length);
    for (let index = 0; index < weighed.signs.length; index++) {
      const sign = weighed.signs[index] ?? 0;
      const share = weighed.shares[index] ?? 0;
      const to = places[sign + 1] ?? 0;
      for (let place = places[sign] ?? 0; place < to; place++) {
        const example = having[place] ?? 0;
        like[example] = (like[example] ?? 0) + share * (shares[place] ?? 0);
      }
    }
    return like;
  }

  return (line) => {
    const like = likenesses(line);
    const best = { part: 0, near: 0 };
    let second = 0;
    for (let example = 0; example < like.length; ) {
      const part = partOf[example] ?? 0;
      const nearest = new Float32Array(together);
      for (; partOf[example] === part; example++) keepLargest(nearest, like[example] ?? 0);
      const near = nearest.reduce((sum, one) => sum + one) / together;
      if (near > best.near) {
        second = best.near;
        Object.assign(best, { part, near });
      } else if (near > second) second = near;
    }
    return { part: best.part, likeness: best.near + (best.near - second) / 2 };
  };
}

/** In place of smaller ones, in their order. */
function keepLargest(largest: Float32Array, value: number) {
  for (let at = 0, rest = value; at < largest.length; at++) {
    const held = largest[at] ?? 0;
    if (rest <= held) continue;
    largest[at] = rest;
    rest = held;
  }
}
