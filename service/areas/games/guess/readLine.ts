const plain = (text: string) =>
  text
    .normalize("NFKC")
    .replace(/[^\p{L}\p{N}]/gu, "")
    .toLowerCase();

/** Whoever reads the text knows the word. */
export const tellsWord = (text: string, word: string) => plain(text).includes(plain(word));

/** What a line is to who guesses: the "word" itself, a text that only "holds" it, some other "guess", or "talk". */
export function readLine(line: string, word: string): "word" | "holds" | "guess" | "talk" {
  const text = plain(line);
  if (tellsWord(line, word)) return text.length <= word.length + 4 ? "word" : "holds";
  return text.length > 0 && text.length <= 5 ? "guess" : "talk";
}
