/**
 * Computes the MD5 digest of a text's UTF-8 bytes as 32 lowercase hex digits. The tables give each
 * of the four rounds its rotations, constants, word order and mixing function. `md5` pads the
 * input to whole 64-byte blocks and adds the result of each block to four running sums.
 */
const turns = [
  [7, 12, 17, 22],
  [5, 9, 14, 20],
  [4, 11, 16, 23],
  [6, 10, 15, 21],
] as const;
/**
 * Values from 2 ** 31 up wrap to negative numbers with the same 32 bits.
 */
const sines = Int32Array.from({ length: 64 }, (_, step) => Math.floor(Math.abs(Math.sin(step + 1)) * 2 ** 32));

/** The index of the input word for each step, by round. */
const wordOf = [
  (step: number) => step,
  (step: number) => 5 * step + 1,
  (step: number) => 3 * step + 5,
  (step: number) => 7 * step,
] as const;
const mixes = [
  (b: number, c: number, d: number) => (b & c) | (~b & d),
  (b: number, c: number, d: number) => (b & d) | (c & ~d),
  (b: number, c: number, d: number) => b ^ c ^ d,
  (b: number, c: number, d: number) => c ^ (b | ~d),
] as const;

/** The digest for the service's signatures. Protects no secrets, and packages for it are ten times as large. */
export function md5(text: string): string {
  const bytes = new TextEncoder().encode(text);
  // Leaves room for the end marker and the 8-byte length: 55 bytes fit into one block, 56 need
  // two.
  const words = new Int32Array((((bytes.length + 8) >> 6) + 1) * 16);
  // 128 is the end marker; bytes fill each word from its lowest end.
  for (const [at, byte] of [...bytes, 128].entries()) (words[at >> 2] as number) |= byte << ((at % 4) * 8);
  words[words.length - 2] = bytes.length * 8;
  words[words.length - 1] = bytes.length / 2 ** 29;

  const sums = new Int32Array([0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476]);
  for (let block = 0; block < words.length; block += 16) {
    let [a, b, c, d] = sums as unknown as [number, number, number, number];
    for (let step = 0; step < 64; step++) {
      const round = (step >> 4) as 0 | 1 | 2 | 3;
      const word = words[block + (wordOf[round](step) % 16)] as number;
      const sum = (a + mixes[round](b, c, d) + (sines[step] as number) + word) | 0;
      const turn = turns[round][(step % 4) as 0 | 1 | 2 | 3];
      [a, d, c, b] = [d, c, b, (b + ((sum << turn) | (sum >>> (32 - turn)))) | 0];
    }
    for (const [at, part] of [a, b, c, d].entries()) (sums[at] as number) += part;
  }
  return Array.from(new Uint8Array(sums.buffer), (byte) => byte.toString(16).padStart(2, "0")).join("");
}
