const signs = new Intl.Segmenter("zh");

/** As people count them: an emoji is one, of however many signs. A longer heap than any emoji is counted sign by sign. */
function* charactersOf(text: string): Generator<string> {
  for (const { segment } of signs.segment(text)) yield* segment.length > 20 ? segment : [segment];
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
