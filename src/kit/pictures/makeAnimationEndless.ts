const netscape = [0x21, 0xff, 11, ...new TextEncoder().encode("NETSCAPE2.0"), 3, 1, 0, 0, 0];

/** Makes an animated GIF or WebP repeat without end, as files may say that they run only once. */
export function makeAnimationEndless(bytes: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer> {
  const text = new TextDecoder("latin1").decode(bytes.subarray(0, 2000));
  const isGif = text.startsWith("GIF8");
  const told = isGif ? text.indexOf("NETSCAPE2.0") : text.startsWith("WEBP", 8) ? text.indexOf("ANIM") : -1;
  if (told >= 0) {
    const runs = told + (isGif ? 13 : 12);
    return bytes.slice().fill(0, runs, runs + 2);
  }
  if (!isGif) return bytes;
  const flags = bytes[10] ?? 0;
  const head = 13 + (flags & 0x80 ? 3 << ((flags & 7) + 1) : 0);
  return new Uint8Array([...bytes.subarray(0, head), ...netscape, ...bytes.subarray(head)]);
}
