import fillers from "./texts/fillers.txt?raw";
import words from "./texts/words.txt?raw";

/** A word that tells what a question is about. */
export interface HelpKeyword {
  text: string;
  /** Indices of the rows in words.txt that contain this word. Words of one row mean the same. */
  means: readonly number[];
}

export interface HelpQuestion {
  /** The keywords, each meaning once. */
  words: HelpKeyword[];
  /** The number of different characters that belong to no known word. */
  strange: number;
}

/**
 * The rows of words.txt that contain each word; words of one row mean the same. Fillers have none, as they do not tell what is
 * asked.
 */
const meanings = new Map<string, number[]>(fillers.split(/\s+/).map((word) => [word, []]));
for (const [row, line] of words.trim().split("\n").entries())
  for (const word of line.split(" ")) meanings.set(word, [...(meanings.get(word) ?? []), row]);
const maxLength = Math.max(...[...meanings.keys()].map(({ length }) => length));

const plain = (line: string) =>
  line
    .toLowerCase()
    .replace(/[^\p{Script=Han}a-z@]+/gu, " ")
    .trim();

/** Splits a text into as few words as possible. An unknown character counts as three. */
function split(text: string): string[] {
  const costs = [0];
  const starts = [0];
  for (let end = 1; end <= text.length; end++) {
    starts[end] = end - 1;
    costs[end] = (costs[end - 1] ?? 0) + 3;
    for (let at = Math.max(0, end - maxLength); at < end; at++) {
      const cost = (costs[at] ?? 0) + 1;
      if (cost >= (costs[end] ?? 0) || !meanings.has(text.slice(at, end))) continue;
      starts[end] = at;
      costs[end] = cost;
    }
  }
  const found: string[] = [];
  for (let end = text.length; end > 0; end = starts[end] ?? 0) found.unshift(text.slice(starts[end], end));
  return found;
}

export function readHelpQuestion(line: string): HelpQuestion {
  const found = new Map<string, HelpKeyword>();
  const strange = new Set<string>();
  for (const text of split(plain(line))) {
    const means = meanings.get(text);
    if (means?.length) found.set(means.join(), { text, means });
    else if (!means && text !== " ") strange.add(text);
  }
  return { words: [...found.values()], strange: strange.size };
}

/**
 * Whether a word of a question can mean a word of an example. A word with several meanings matches only those that have them
 * all.
 */
export const isKeywordMatch = (asked: HelpKeyword, known: HelpKeyword) =>
  asked.text === known.text || known.means.every((meaning) => asked.means.includes(meaning));
