export interface Box {
  type: string;
  start: number;
  /** Where what it holds begins. */
  inside: number;
  end: number;
}

/** The box that begins at `at` in a file of MP4's kind which is `size` long. `bytes`: its first sixteen, or fewer at the very end. */
export function boxAt(bytes: DataView, at: number, size: number): Box | undefined {
  if (bytes.byteLength < 8) return undefined;
  const type = String.fromCharCode(...[4, 5, 6, 7].map((place) => bytes.getUint8(place)));
  const short = bytes.getUint32(0);
  const isLong = short === 1 && bytes.byteLength >= 16;
  const length = isLong ? Number(bytes.getBigUint64(8)) : short || size - at; // the last one may go on to the end
  const head = isLong ? 16 : 8;
  return length < head || at + length > size ? undefined : { type, start: at, inside: at + head, end: at + length };
}

/** The boxes between two places. What is none ends them. */
export function* boxesIn(bytes: DataView, from = 0, end = bytes.byteLength): Generator<Box> {
  for (let at = from; at < end; ) {
    const head = new DataView(bytes.buffer, bytes.byteOffset + at, Math.min(16, end - at));
    const box = boxAt(head, at, end);
    if (!box) return;
    yield box;
    at = box.end;
  }
}
