import { containsWord, normalizeText } from "../../room/containsWord";
import { guessWords } from "./words";

/** All words that can be drawn. Longer ones come first, so that "金鱼缸" does not count as "金鱼", too. */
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
 * Classifies a message: the "word", another "guess", or "talk". "many" names several drawable words, and is refused, or else
 * a player could list all words.
 */
export function classifyGuess(line: string, word: string): "many" | "word" | "guess" | "talk" {
  const text = normalizeText(line);
  if (namesMany(text)) return "many";
  if (containsWord(line, word)) return "word";
  return text.length > 0 && text.length <= 5 ? "guess" : "talk";
}
