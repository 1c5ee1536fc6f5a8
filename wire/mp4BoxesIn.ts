export interface Box {
  type: string;
  start: number;
  /** The position at which the box's content begins. */
  inside: number;
  end: number;
}

/**
 * The box at the position `at` of an MP4-like file with `size` bytes.
 * `bytes`: the first 16 bytes of the box, or fewer at the end of the file.
 */
export function mp4BoxAt(bytes: DataView, at: number, size: number): Box | undefined {
  if (bytes.byteLength < 8) return undefined;
  const type = String.fromCharCode(...[4, 5, 6, 7].map((place) => bytes.getUint8(place)));
  const short = bytes.getUint32(0);
  const isLong = short === 1 && bytes.byteLength >= 16;
  const length = isLong ? Number(bytes.getBigUint64(8)) : short || size - at; // 0: the last box, which reaches to the end
  const head = isLong ? 16 : 8;
  return length < head || at + length > size ? undefined : { type, start: at, inside: at + head, end: at + length };
}

/** The boxes between two positions. Stops at the first that is invalid. */
export function* mp4BoxesIn(bytes: DataView, from = 0, end = bytes.byteLength): Generator<Box> {
  for (let at = from; at < end; ) {
    const head = new DataView(bytes.buffer, bytes.byteOffset + at, Math.min(16, end - at));
    const box = mp4BoxAt(head, at, end);
    if (!box) return;
    yield box;
    at = box.end;
  }
}
