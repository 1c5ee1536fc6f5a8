import text from "./words.txt?raw";

type OfEach = readonly [string[], string[]];

export interface WordPair {
  words: readonly [string, string];
  /** What is true of both words, as careful players say it. */
  both: string[];
  /** What is true of each one alone. */
  own: OfEach;
  /** By what each one is known from the other, whoever speaks of it. */
  signs: OfEach;
  /** Those signs that tell enough as they stand: players who have said all else say them. */
  short: OfEach;
}

const lines = (line = "") => line.split("|");

/** The text has two words, then a line for what is true of both, of the first, of the second, and the signs of each: `short||others`. */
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

/** The pair that has this word, and on which side of it the word stands. */
export function findWordPair(word: string) {
  const topic = wordPairs.find(({ words }) => words.includes(word));
  return topic && { topic, side: topic.words.indexOf(word) as 0 | 1 };
}
