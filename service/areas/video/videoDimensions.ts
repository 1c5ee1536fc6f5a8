import { bigEndianNumber, readWebmElements } from "../../world/readWebmElements";

interface Film {
  size: number;
  read(start: number, end: number): Promise<Uint8Array>;
}

interface Size {
  width: number;
  height: number;
}

/** The size of the blocks in which a file is searched, and by how much they overlap, so that no mark is cut in two. */
const [window, overlap] = [1 << 20, 1 << 10];
/** At most this many elements are searched, as millions would block other requests. */
const maxElements = 1000;
/** The largest width or height in pixels. Phones record no larger videos, and would lack the memory to show them. */
const maxSide = 4096;

/** The size of a video. Undefined if the file is broken or claims to be too large. */
export async function videoDimensions(film: Film, container: "mp4" | "webm"): Promise<Size | undefined> {
  const sizeIn = container === "webm" ? sizeInWebm : sizeInMp4;
  const end = container === "webm" ? 1 : film.size; // phones write the MP4 header at the end of the file
  for (let at = 0; at < end; at += window - overlap) {
    const size = sizeIn(Buffer.from(await film.read(at, Math.min(at + window, film.size))));
    if (size) return Math.max(size.width, size.height) <= maxSide ? size : undefined;
  }
  return undefined;
}

/** The size of the first track with a picture. */
function sizeInMp4(bytes: Buffer): Size | undefined {
  for (let at = bytes.indexOf("tkhd"), seen = 0; at >= 4 && seen < maxElements; at = bytes.indexOf("tkhd", at + 4), seen++) {
    const end = at - 4 + bytes.readUInt32BE(at - 4);
    if (end < at + 12 || end > bytes.length) continue;
    const [width, height] = [bytes.readUInt16BE(end - 8), bytes.readUInt16BE(end - 4)];
    if (width && height) return { width, height };
  }
  return undefined;
}

/** WebM elements that are searched for others within: segment, tracks, track and video. */
const opened = new Set([0x18538067, 0x1654ae6b, 0xae, 0xe0]);
const [wide, high] = [0xb0, 0xba];

function sizeInWebm(bytes: Buffer): Size | undefined {
  const size = { width: 0, height: 0 };
  for (const { name, content } of readWebmElements(bytes, opened, maxElements)) {
    if (name === wide || name === high) size[name === wide ? "width" : "height"] = bigEndianNumber(content);
    if (size.width && size.height) return size;
  }
  return undefined;
}
