import { numberInBytes, readWebmElements } from "../../world/readWebmElements";

interface Film {
  size: number;
  read(start: number, end: number): Promise<Uint8Array>;
}

interface Size {
  width: number;
  height: number;
}

/** What is looked through at a time. One begins within the last, or a mark between two would be missed. */
const [window, overlap] = [1 << 20, 1 << 10];
/** No film has so many tracks, or parts before them. Looking at millions would keep everybody waiting. */
const most = 1000;
/** Phones film no wider. What claims more fills the memory of whoever scrolls by. */
const longestSide = 4096;

/** How wide and high a film is. Nothing for what only begins like one, or claims to be vast. */
export async function filmSize(film: Film, container: "mp4" | "webm"): Promise<Size | undefined> {
  const sizeIn = container === "webm" ? sizeInWebm : sizeInMp4;
  const end = container === "webm" ? 1 : film.size; // phones write what MP4 says of itself at its end
  for (let at = 0; at < end; at += window - overlap) {
    const size = sizeIn(Buffer.from(await film.read(at, Math.min(at + window, film.size))));
    if (size) return Math.max(size.width, size.height) <= longestSide ? size : undefined;
  }
  return undefined;
}

/** Of the first track that has a picture. */
function sizeInMp4(bytes: Buffer): Size | undefined {
  for (let at = bytes.indexOf("tkhd"), seen = 0; at >= 4 && seen < most; at = bytes.indexOf("tkhd", at + 4), seen++) {
    const end = at - 4 + bytes.readUInt32BE(at - 4);
    if (end < at + 12 || end > bytes.length) continue;
    const [width, height] = [bytes.readUInt16BE(end - 8), bytes.readUInt16BE(end - 4)];
    if (width && height) return { width, height };
  }
  return undefined;
}

/** Segment, tracks, track and video: what they hold is looked at, all else passed over. */
const opened = new Set([0x18538067, 0x1654ae6b, 0xae, 0xe0]);
const [wide, high] = [0xb0, 0xba];

function sizeInWebm(bytes: Buffer): Size | undefined {
  const size = { width: 0, height: 0 };
  for (const { name, content } of readWebmElements(bytes, opened, most)) {
    if (name === wide || name === high) size[name === wide ? "width" : "height"] = numberInBytes(content);
    if (size.width && size.height) return size;
  }
  return undefined;
}
