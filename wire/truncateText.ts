/** Created at first use, as it takes 80 ms on a slow phone, which would delay the first screen. */
let signs: Intl.Segmenter | undefined;

/** Long texts are read in pieces, because the segmenter slows down with the length of its text. */
const piece = /^.{1,200}/su;

/**
 * The visible characters: an emoji counts as one, however many code
 * units it has. Clusters longer than any emoji are split again.
 */
function* charactersOf(text: string): Generator<string> {
  signs ??= new Intl.Segmenter("zh");
  for (let rest = text; rest; ) {
    const [part = ""] = piece.exec(rest) ?? [];
    const found = Array.from(signs.segment(part), ({ segment }) => segment);
    if (part.length < rest.length && found.length > 1) found.pop(); // the last character may continue in the next piece
    for (const segment of found) yield* segment.length > 20 ? segment : [segment];
    rest = rest.slice(found.join("").length);
  }
}

export const countCharacters = (text: string) => [...charactersOf(text)].length;

/** Cuts a text to `maxLength` visible characters. Appends `end` if it was longer. */
export function truncateText(text: string, maxLength: number, end = "") {
  if (text.length <= maxLength) return text;
  const kept: string[] = [];
  for (const character of charactersOf(text)) {
    if (kept.length === maxLength) return kept.join("") + end;
    kept.push(character);
  }
  return text;
}
