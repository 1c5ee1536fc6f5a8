/** How wide and high a film is, read from its first track that has a picture. */
export function filmSize(film: Uint8Array): { width: number; height: number } | undefined {
  const bytes = Buffer.from(film.buffer, film.byteOffset, film.byteLength);
  for (let at = bytes.indexOf("tkhd"); at >= 4; at = bytes.indexOf("tkhd", at + 4)) {
    const end = at - 4 + bytes.readUInt32BE(at - 4);
    if (end < at + 12 || end > bytes.length) continue;
    const [width, height] = [bytes.readUInt16BE(end - 8), bytes.readUInt16BE(end - 4)];
    if (width && height) return { width, height };
  }
  // WebM: two numbers of two bytes behind their names
  const [wide, high] = [bytes.indexOf("b082", 0, "hex"), bytes.indexOf("ba82", 0, "hex")];
  return wide > 0 && high > 0 && high < wide + 16
    ? { width: bytes.readUInt16BE(wide + 2), height: bytes.readUInt16BE(high + 2) }
    : undefined;
}
