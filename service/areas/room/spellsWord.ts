import { normalizeText } from "./containsWord";

/** Whoever knows a word can also tell it piece by piece, "蜡的烛": each of its characters stands in the text. */
export function spellsWord(text: string, word: string) {
  const read = normalizeText(text);
  return [...normalizeText(word)].every((character) => read.includes(character));
}
