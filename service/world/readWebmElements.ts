interface Element {
  name: number;
  content: Buffer;
}

/**
 * What a WebM file holds, in its order. Those with an `opened` name are looked into, whatever length they claim: one that is recorded
 * live knows none. No more than `most`: looking at millions would keep everybody waiting.
 */
export function* readWebmElements(bytes: Buffer, opened: Set<number>, most: number): Generator<Element> {
  for (let at = 0, seen = 0; at < bytes.length && seen < most; seen++) {
    const name = numberAt(bytes, at, true);
    const length = numberAt(bytes, name.end, false);
    const end = length.end + length.value;
    at = opened.has(name.value) ? length.end : end;
    yield { name: name.value, content: bytes.subarray(length.end, end) };
  }
}

/** Its first byte tells by its leading zeros how many follow. The mark behind them belongs to a name, and to no length. */
function numberAt(bytes: Buffer, at: number, isName: boolean) {
  const first = bytes[at] ?? 0;
  const end = at + Math.clz32(first) - 23;
  const begin = isName ? first : first & (0xff >> (end - at));
  return { value: numberInBytes(bytes.subarray(at + 1, end), begin), end };
}

/** A number as such files write it, in as many bytes as it needs. */
export const numberInBytes = (bytes: Uint8Array, begin = 0) => bytes.reduce((sum, byte) => 256 * sum + byte, begin);
