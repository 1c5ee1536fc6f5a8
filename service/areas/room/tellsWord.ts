/** Without what makes a word look different and yet be read. */
export const plain = (text: string) =>
  text
    .normalize("NFKC")
    .replace(/[^\p{L}\p{N}]/gu, "")
    .toLowerCase();

/** Whoever reads the text knows the word. */
export const tellsWord = (text: string, word: string) => plain(text).includes(plain(word));
