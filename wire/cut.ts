/** So many characters at most, each of them whole: an emoji is one. What was longer gets `end`. */
export function cut(text: string, longest: number, end = "") {
  if (text.length <= longest) return text;
  const characters = [...text.slice(0, 2 * longest + 1)];
  return characters.length > longest ? characters.slice(0, longest).join("") + end : text;
}
