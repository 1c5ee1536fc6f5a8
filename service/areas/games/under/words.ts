import text from "./words.txt?raw";

type OfEach = readonly [string[], string[]];

export interface WordPair {
  words: readonly [string, string];
  /** Clues that are true of both words, as careful players say them. */
  both: string[];
  /** For each word, clues that are true only of this word. */
  own: OfEach;
  /** Expressions that show which of the two words a player means. */
  signs: OfEach;
  /** Expressions that are clues by themselves, for players who have used all other clues. */
  short: OfEach;
}

const lines = (line = "") => line.split("|");

/**
 * All pairs of words. The text has both words, then a line for what is true of both, of the first and of the second,
 * and the signs of each: `short||others`.
 */
export const wordPairs: WordPair[] = text
  .trim()
  .split(/\n(?=\S+ \S+\n)/)
  .map((block) => {
    const [names = "", both, first, second, ...signs] = block.split("\n");
    const [one = "", other = ""] = names.split(" ");
    const [ofOne = "", ofOther = ""] = signs;
    return {
      words: [one, other],
      both: lines(both),
      own: [lines(first), lines(second)],
      signs: [lines(ofOne.replace("||", "|")), lines(ofOther.replace("||", "|"))],
      short: [lines(ofOne.split("||")[0]), lines(ofOther.split("||")[0])],
    };
  });

/** The pair with this word, and the word's place in it. */
export function findWordPair(word: string) {
  const topic = wordPairs.find(({ words }) => words.includes(word));
  return topic && { topic, side: topic.words.indexOf(word) as 0 | 1 };
}
