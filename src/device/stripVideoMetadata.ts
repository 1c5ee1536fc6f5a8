import { type Box, mp4BoxAt, mp4BoxesIn } from "../../wire/mp4BoxesIn";

/** Boxes with metadata of a video: the phone, the time, the place. */
const words = new Set(["udta", "meta", "uuid"]);
/** Boxes that may contain such metadata. */
const opened = new Set(["moov", "trak", "mdia"]);

/** Replaces a box by an empty one of the same length, since the video refers to later data by their position. */
function blank(bytes: Uint8Array, { start, inside, end }: Box) {
  bytes.set(new TextEncoder().encode("free"), start + 4);
  bytes.fill(0, inside, end);
}

function hush(bytes: Uint8Array<ArrayBuffer>, from = 0, until = bytes.length) {
  for (const box of mp4BoxesIn(new DataView(bytes.buffer), from, until)) {
    if (words.has(box.type)) blank(bytes, box);
    else if (opened.has(box.type)) hush(bytes, box.inside, box.end);
  }
}

/** Removes metadata from a video, such as the place where it was taken. Reads only the metadata into memory. */
export async function stripVideoMetadata(film: Blob): Promise<Blob> {
  const bytesOf = async (start: number, end: number) => new Uint8Array(await film.slice(start, end).arrayBuffer());
  const parts: BlobPart[] = [];
  const seen = new Set<string>();
  let at = 0;
  for (;;) {
    const box = mp4BoxAt(new DataView((await bytesOf(at, at + 16)).buffer), at, film.size);
    if (!box) break;
    const speaks = words.has(box.type) || opened.has(box.type);
    const part = speaks ? await bytesOf(box.start, box.end) : film.slice(box.start, box.end);
    if (part instanceof Uint8Array) hush(part);
    parts.push(part);
    seen.add(box.type);
    at = box.end;
  }
  const isWhole = seen.has("moov") && seen.has("mdat"); // drops what some phones append to a complete video
  return new Blob([...parts, isWhole ? "" : film.slice(at)], { type: film.type });
}
