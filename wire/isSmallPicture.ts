/** Phones make them no wider than 240 points, and no more than twice as high. */
const longestSide = 1000;
/** The size stands in the head, behind no more than the picture's colours. */
const head = 32_000;

/**
 * Whether an address is a JPEG whose own head says that it is small. A few bytes can claim a picture
 * that fills the memory of whoever decodes it; an SVG paints for as long as it likes.
 */
export function isSmallPicture(address: unknown): boolean {
  const [, base64] = (typeof address === "string" && /^data:image\/jpeg;base64,(\/9j\/(?:[a-z\d+/]{4})+)/i.exec(address)) || [];
  if (!base64) return false;
  const bytes = Uint8Array.from(atob(base64.slice(0, head)), (char) => char.charCodeAt(0));
  const two = (at: number) => ((bytes[at] ?? 0) << 8) + (bytes[at + 1] ?? 0);
  for (let at = 2; at < bytes.length; at += 2 + two(at + 2)) {
    const mark = two(at);
    const tellsSize = mark >= 0xffc0 && mark <= 0xffcf && ![0xffc4, 0xffc8, 0xffcc].includes(mark);
    if (tellsSize) return [two(at + 5), two(at + 7)].every((side) => side > 0 && side <= longestSide);
    if (mark < 0xffc0 || (mark >= 0xffd0 && mark <= 0xffda)) return false; // has no length: a decoder reads on where we would skip
  }
  return false;
}
