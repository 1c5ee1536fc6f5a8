import text from "./words.txt?raw";

/** What somebody may have to draw, and how simulated people draw it: see `sketch`. */
export interface Word {
  id: number;
  word: string;
  /** What everybody is told of it after a while. */
  kind: string;
  drawing: string;
}

/** The text has each kind, then its words. */
export const words: readonly Word[] = text
  .trim()
  .split("\n")
  .reduce<{ kind: string; words: Word[] }>(
    ({ kind, words }, line) => {
      const gap = line.indexOf(" ");
      if (gap < 0) return { kind: line, words };
      return { kind, words: [...words, { id: words.length + 1, word: line.slice(0, gap), kind, drawing: line.slice(gap + 1) }] };
    },
    { kind: "", words: [] },
  ).words;

export const wordBy = (id: number) => words[id - 1];
