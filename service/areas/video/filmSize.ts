interface Film {
  size: number;
  read(start: number, end: number): Promise<Uint8Array>;
}

/** What is looked through at a time. One begins within the last, or a mark between two would be missed. */
const [window, overlap] = [1 << 20, 1 << 10];

/** How wide and high a film is. */
export async function filmSize(film: Film, container: "mp4" | "webm"): Promise<{ width: number; height: number }> {
  const sizeIn = container === "webm" ? sizeInWebm : sizeInMp4;
  const end = container === "webm" ? 1 : film.size; // phones write what MP4 says of itself at its end
  for (let at = 0; at < end; at += window - overlap) {
    const size = sizeIn(Buffer.from(await film.read(at, Math.min(at + window, film.size))));
    if (size) return size;
  }
  return { width: 0, height: 0 };
}

/** Of the first track that has a picture. */
function sizeInMp4(bytes: Buffer) {
  for (let at = bytes.indexOf("tkhd"); at >= 4; at = bytes.indexOf("tkhd", at + 4)) {
    const end = at - 4 + bytes.readUInt32BE(at - 4);
    if (end < at + 12 || end > bytes.length) continue;
    const [width, height] = [bytes.readUInt16BE(end - 8), bytes.readUInt16BE(end - 4)];
    if (width && height) return { width, height };
  }
  return undefined;
}

/** Two numbers of two bytes behind their names. */
function sizeInWebm(bytes: Buffer) {
  const [wide, high] = [bytes.indexOf("b082", 0, "hex"), bytes.indexOf("ba82", 0, "hex")];
  return wide > 0 && high > 0 && high < wide + 16
    ? { width: bytes.readUInt16BE(wide + 2), height: bytes.readUInt16BE(high + 2) }
    : undefined;
}
