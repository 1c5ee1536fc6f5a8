/** Duration of one run of an animated GIF or WebP, in milliseconds. 0 for anything else. */
export function animationDuration(bytes: Uint8Array<ArrayBuffer>): number {
  const data = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  const word = (at: number) => String.fromCharCode(...bytes.subarray(at, at + 4));
  const delays = word(0) === "GIF8" ? gifDelays(data) : word(8) === "WEBP" ? webpDelays(data, word) : [];
  return delays.reduce((sum, delay) => sum + (delay > 10 ? delay : 100), 0); // browsers draw frames without a delay this slowly
}

function gifDelays(data: DataView): number[] {
  const delays: number[] = [];
  // Bytes of a colour table, at 3 per colour: flags 0x87 give 3 << 8 = 768. Without the top bit
  // there is no table.
  const colors = (flags: number) => (flags & 0x80 ? 3 << ((flags & 7) + 1) : 0);
  let at = 13 + colors(data.getUint8(10));
  while (data.getUint8(at) !== 0x3b) {
    const isImage = data.getUint8(at) === 0x2c;
    // GIF counts delays in hundredths of a second.
    if (!isImage && data.getUint8(at + 1) === 0xf9) delays.push(data.getUint16(at + 4, true) * 10);
    at += isImage ? 11 + colors(data.getUint8(at + 9)) : 2;
    // Data blocks each begin with their length; a length of 0 ends the series.
    while (data.getUint8(at)) at += data.getUint8(at) + 1;
    at++;
  }
  return delays;
}

function webpDelays(data: DataView, word: (at: number) => string): number[] {
  const delays: number[] = [];
  for (let at = 12; at + 8 <= data.byteLength; ) {
    // The delay has 24 bits, so the mask drops the flags in the fourth byte.
    if (word(at) === "ANMF") delays.push(data.getUint32(at + 20, true) & 0xffffff);
    const size = data.getUint32(at + 4, true);
    // Chunks are padded to even lengths: size 5 takes 8 + 5 + 1 = 14 bytes.
    at += 8 + size + (size % 2);
  }
  return delays;
}
