/** Removes what only makes a word look different: width, case, spaces and punctuation. */
export const normalizeText = (text: string) =>
  text
    .normalize("NFKC")
    .replace(/[^\p{L}\p{N}]/gu, "")
    .toLowerCase();

export const containsWord = (text: string, word: string) => normalizeText(text).includes(normalizeText(word));
