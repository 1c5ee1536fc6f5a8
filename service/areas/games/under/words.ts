import text from "./words.txt?raw";

interface Topic {
  words: readonly [string, string];
  /** What is true of both words, as careful players say it. */
  both: string[];
  /** What is true of each one alone. */
  own: readonly [string[], string[]];
  /** How somebody suspects another player, whose number stands at %1. */
  doubts: string[];
}

const lines = (line = "") => line.split("|");

/** The text has two words, then a line for what is true of both, of the first, of the second, and for doubts. */
export const topics: Topic[] = text
  .trim()
  .split(/\n(?=\S+ \S+\n)/)
  .map((block) => {
    const [names = "", both, first, second, doubts] = block.split("\n");
    const [one = "", other = ""] = names.split(" ");
    return { words: [one, other], both: lines(both), own: [lines(first), lines(second)], doubts: lines(doubts) };
  });

/** By a word, with what its player may say of it. */
export function topicOf(word: string) {
  const topic = topics.find(({ words }) => words.includes(word));
  return topic && { ...topic, own: topic.own[topic.words.indexOf(word)] ?? [] };
}
