/** Limits far above what phones create. The picture library slows down with each frame or segment. */
const max = { frames: 1000, segments: 50_000 };

/** Whether a picture would block the picture library. Reads malformed files as the library does. */
export function hasTooManyParts({ buffer, byteOffset, length }: Uint8Array): boolean {
  const file = Buffer.from(buffer, byteOffset, length);
  if (file[0] === 0xff) return hasManySegments(file);
  if (file[0] === 0x47) return hasManyGifFrames(file);
  return file[0] === 0x52 && hasManyWebpFrames(file);
}

/** Counts application segments anywhere in the file: the picture's own data never looks like one. */
function hasManySegments(file: Buffer) {
  let segments = 0;
  for (let at = 0; at < file.length && segments <= max.segments; at++) {
    if (file[at] === 0xff && ((file[at + 1] ?? 0) & 0xf0) === 0xe0) segments++;
  }
  return segments > max.segments;
}

const sizeOfColors = (flags = 0) => (flags & 0x80 ? 6 << (flags & 7) : 0);

function hasManyGifFrames(file: Buffer) {
  let frames = 0;
  for (let at = 13 + sizeOfColors(file[10]); frames <= max.frames; at++) {
    if (file[at] === 0x2c) {
      frames++;
      at += 11 + sizeOfColors(file[at + 9]);
    } else if (file[at] === 0x21) {
      const isComment = file[at + 1] === 0xfe;
      at += isComment ? 2 : 3 + (file[at + 2] ?? 0); // other extensions have a first block, even if it is empty
    } else return false;
    for (let size = file[at]; size; size = file[at]) at += size + 1;
  }
  return true;
}

function hasManyWebpFrames(file: Buffer) {
  let frames = 0;
  for (let at = 12; at + 8 <= file.length && frames <= max.frames; ) {
    const size = file.readUInt32LE(at + 4);
    const isFrame = file.readUInt32BE(at) === 0x414e4d46; // "ANMF"
    if (isFrame) frames++;
    at += isFrame ? 24 : 8 + size + (size & 1); // enters frames, as a wrong size would hide those after it
  }
  return frames > max.frames;
}
