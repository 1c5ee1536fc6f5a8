/** Made when somebody writes: on a slow phone that takes 80 ms, which nobody has to wait for the first screen. */
let signs: Intl.Segmenter | undefined;

/** Finding each next one takes as long as the text is: a long text is read piece by piece, of whole signs. */
const piece = /^.{1,200}/su;

/** As people count them: an emoji is one, of however many signs. A longer heap than any emoji is counted sign by sign. */
function* charactersOf(text: string): Generator<string> {
  signs ??= new Intl.Segmenter("zh");
  for (let rest = text; rest; ) {
    const [part = ""] = piece.exec(rest) ?? [];
    const found = Array.from(signs.segment(part), ({ segment }) => segment);
    if (part.length < rest.length && found.length > 1) found.pop(); // it may go on in the next piece
    for (const segment of found) yield* segment.length > 20 ? segment : [segment];
    rest = rest.slice(found.join("").length);
  }
}

export const lengthOf = (text: string) => [...charactersOf(text)].length;

/** So many characters at most, each of them whole. What was longer gets `end`. */
export function cut(text: string, longest: number, end = "") {
  if (text.length <= longest) return text;
  const kept: string[] = [];
  for (const character of charactersOf(text)) {
    if (kept.length === longest) return kept.join("") + end;
    kept.push(character);
  }
  return text;
}
