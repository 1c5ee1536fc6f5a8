/** The longest side that is accepted, in pixels. Thumbnails made by clients are at most 240 points wide and 480 high. */
const maxSide = 1000;
/** How much of the base64 text is searched for the size. Only colour profiles may come before it. */
const head = 32_000;

/**
 * Whether a data URL is a JPEG of a small size, according to its header. A few bytes can claim a
 * picture that fills the memory of the device that decodes it, and an SVG can take any time to paint.
 */
export function isSmallPicture(address: unknown): boolean {
  const [, base64] = (typeof address === "string" && /^data:image\/jpeg;base64,(\/9j\/(?:[a-z\d+/]{4})+)/i.exec(address)) || [];
  if (!base64) return false;
  const bytes = Uint8Array.from(atob(base64.slice(0, head)), (char) => char.charCodeAt(0));
  const two = (at: number) => ((bytes[at] ?? 0) << 8) + (bytes[at + 1] ?? 0);
  for (let at = 2; at < bytes.length; at += 2 + two(at + 2)) {
    const mark = two(at);
    const tellsSize = mark >= 0xffc0 && mark <= 0xffcf && ![0xffc4, 0xffc8, 0xffcc].includes(mark);
    if (tellsSize) return [two(at + 5), two(at + 7)].every((side) => side > 0 && side <= maxSide);
    // refuses markers without a length, after which decoders read on elsewhere than this loop
    if (mark < 0xffc0 || (mark >= 0xffd0 && mark <= 0xffda)) return false;
  }
  return false;
}
