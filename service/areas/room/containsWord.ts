/** Without what makes a word look different and yet be read. */
export const normalizeText = (text: string) =>
  text
    .normalize("NFKC")
    .replace(/[^\p{L}\p{N}]/gu, "")
    .toLowerCase();

/** Whoever reads the text knows the word. */
export const containsWord = (text: string, word: string) => normalizeText(text).includes(normalizeText(word));
