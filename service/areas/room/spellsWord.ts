import { normalizeText } from "./containsWord";

/** Whether each character of the word is in the text, because players may reveal it piece by piece: "蜡的烛". */
export function spellsWord(text: string, word: string) {
  const read = normalizeText(text);
  return [...normalizeText(word)].every((character) => read.includes(character));
}
