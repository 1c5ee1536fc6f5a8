import { containsWord, normalizeText } from "../../room/containsWord";
import { guessWords } from "./words";

/** Longer ones first: a "金鱼" is no second word in a "金鱼缸". */
const drawable = guessWords.map(({ word }) => normalizeText(word)).sort((one, other) => other.length - one.length);

function namesMany(text: string) {
  let [rest, count] = [text, 0];
  for (const word of drawable) {
    if (!rest.includes(word)) continue;
    rest = rest.replaceAll(word, " ");
    if (++count > 1) return true;
  }
  return false;
}

/**
 * What a line is to who guesses: the "word", some other "guess", or "talk".
 * "many" names more than one that could be drawn. Whether the word is among them must make no difference, or a list would find it.
 */
export function readLine(line: string, word: string): "many" | "word" | "guess" | "talk" {
  const text = normalizeText(line);
  if (namesMany(text)) return "many";
  if (containsWord(line, word)) return "word";
  return text.length > 0 && text.length <= 5 ? "guess" : "talk";
}
