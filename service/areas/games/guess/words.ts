import text from "./words.txt?raw";

/** A word to draw, and how simulated people draw it: see `parseSketchNotation`. */
export interface DrawingWord {
  id: number;
  word: string;
  /** The word's category, which all players are told after a while as a hint. */
  kind: string;
  drawing: string;
}

/** Reads the list of words. A line without a drawing names the kind of those that follow. */
function readWords(lines: readonly string[]): DrawingWord[] {
  const words: DrawingWord[] = [];
  let kind = "";
  for (const line of lines) {
    const gap = line.indexOf(" ");
    if (gap < 0) kind = line;
    else words.push({ id: words.length + 1, word: line.slice(0, gap), kind, drawing: line.slice(gap + 1) });
  }
  return words;
}

export const guessWords: readonly DrawingWord[] = readWords(text.trim().split("\n"));

export const drawingWordById = (id: number) => guessWords[id - 1];
