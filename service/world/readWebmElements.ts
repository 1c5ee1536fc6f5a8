interface Element {
  name: number;
  content: Buffer;
}

/**
 * The elements of a WebM file, and those within elements whose name is in `opened`. Stops after `maxElements`, because reading
 * millions would block the service.
 */
export function* readWebmElements(bytes: Buffer, opened: Set<number>, maxElements: number): Generator<Element> {
  for (let at = 0, seen = 0; at < bytes.length && seen < maxElements; seen++) {
    const name = numberAt(bytes, at, true);
    const length = numberAt(bytes, name.end, false);
    const end = length.end + length.value;
    at = opened.has(name.value) ? length.end : end;
    yield { name: name.value, content: bytes.subarray(length.end, end) };
  }
}

/**
 * Reads a number whose first byte tells its length by its leading zeros. The 1 after these is part of a name, but not of a
 * length.
 */
function numberAt(bytes: Buffer, at: number, isName: boolean) {
  const first = bytes[at] ?? 0;
  const end = at + Math.clz32(first) - 23;
  const begin = isName ? first : first & (0xff >> (end - at));
  return { value: bigEndianNumber(bytes.subarray(at + 1, end), begin), end };
}

/** The value of big-endian bytes. */
export const bigEndianNumber = (bytes: Uint8Array, begin = 0) => bytes.reduce((sum, byte) => 256 * sum + byte, begin);
