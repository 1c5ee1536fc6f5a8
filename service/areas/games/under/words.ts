import text from "./words.txt?raw";

export interface Topic {
  words: readonly [string, string];
  /** What is true of both words, as careful players say it. */
  both: string[];
  /** What is true of each one alone. */
  own: readonly [string[], string[]];
  /** By what each one is known from the other, whoever speaks of it. */
  signs: readonly [string[], string[]];
}

const lines = (line = "") => line.split("|");

/** The text has two words, then a line for what is true of both, of the first, of the second, and the signs of each. */
export const topics: Topic[] = text
  .trim()
  .split(/\n(?=\S+ \S+\n)/)
  .map((block) => {
    const [names = "", both, first, second, ...signs] = block.split("\n");
    const [one = "", other = ""] = names.split(" ");
    return {
      words: [one, other],
      both: lines(both),
      own: [lines(first), lines(second)],
      signs: [lines(signs[0]), lines(signs[1])],
    };
  });

/** The pair that has this word, and on which side of it the word stands. */
export function topicOf(word: string) {
  const topic = topics.find(({ words }) => words.includes(word));
  return topic && { topic, side: topic.words.indexOf(word) as 0 | 1 };
}
