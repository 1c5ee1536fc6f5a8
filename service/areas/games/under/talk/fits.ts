import { type Topic, topicOf, topics } from "../words";

type Side = 0 | 1;

/** Each two characters that stand together. */
export const pairsIn = (text: string) => {
  const chars = [...text];
  return chars.slice(1).map((char, at) => `${chars[at]}${char}`);
};

/** How many lines of all words have a pair: those that many have say nothing. */
const uses = new Map<string, number>();
for (const { both, own } of topics)
  for (const line of [...both, ...own.flat()])
    for (const pair of new Set(pairsIn(line))) uses.set(pair, (uses.get(pair) ?? 0) + 1);

const marks = new Map<string, Set<string>>();

/** What only this word's own lines have. */
function marksOf({ words, own }: Topic, side: Side) {
  const word = words[side];
  const known = marks.get(word) ?? new Set(own[side].flatMap(pairsIn).filter((pair) => uses.get(pair) === 1));
  marks.set(word, known);
  return known;
}

/** "没有珍珠" speaks for the other word. */
const denial = /(?:不|没|没有|不用|不会|不加|不需要|不能|别)$/;

function evidence(text: string, topic: Topic, side: Side) {
  const signs = topic.signs[side].flatMap((sign) => {
    const at = text.indexOf(sign);
    return at < 0 ? [] : denial.test(text.slice(0, at)) ? -2 : 2;
  });
  const marks = marksOf(topic, side);
  return signs.reduce((sum, weight) => sum + weight, 0) + pairsIn(text).filter((pair) => marks.has(pair)).length;
}

/** How a clue sounds to who has this word: 1 speaks of it, -1 of the other one of its pair, and 0 may mean both. */
export function fits(text: string, word: string): -1 | 0 | 1 {
  const found = topicOf(word);
  if (!found) return 0;
  const { topic, side } = found;
  const weight = evidence(text, topic, side) - evidence(text, topic, (1 - side) as Side);
  return weight >= 2 ? 1 : weight <= -2 ? -1 : 0;
}
