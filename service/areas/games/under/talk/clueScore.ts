import { findWordPair, type WordPair } from "../words";

/** Negations, which turn the meaning of a clue around: "没有珍珠" speaks for the other word. */
const denial = /(?:不|没|没有|不用|不会|不加|不需要|不能|别)$/;

/** Counts the expressions in a text that fit only this word of the pair, less the negated ones. */
function evidence(text: string, { signs, own }: WordPair, side: 0 | 1) {
  return [...signs[side], ...own[side]].reduce((sum, sign) => {
    const at = text.indexOf(sign);
    if (at < 0) return sum;
    return denial.test(text.slice(0, at)) ? sum - 1 : sum + 1;
  }, 0);
}

/** How a clue sounds to a player with this word: 1 fits it, -1 fits the other one of its pair, 0 may mean both. */
export function clueScore(text: string, word: string): number {
  const found = findWordPair(word);
  if (!found) return 0;
  const { topic, side } = found;
  return Math.sign(evidence(text, topic, side) - evidence(text, topic, side ? 0 : 1));
}
