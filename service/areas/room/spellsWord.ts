import { plain } from "./tellsWord";

/** Whoever knows a word can also tell it piece by piece, "蜡的烛": each of its characters stands in the text. */
export function spellsWord(text: string, word: string) {
  const read = plain(text);
  return [...plain(word)].every((character) => read.includes(character));
}
