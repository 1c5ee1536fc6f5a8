import { type Box, boxAt, boxesIn } from "../../wire/boxesIn";

/** What a film says of itself beside its picture and sound: the phone, the moment, the place. */
const words = new Set(["udta", "meta", "uuid"]);
/** Such words stand in these, too. */
const opened = new Set(["moov", "trak", "mdia"]);

/** Nothing, as long as what was there: its film names all that lies behind it by where it lies. */
function blank(bytes: Uint8Array, { start, inside, end }: Box) {
  bytes.set(new TextEncoder().encode("free"), start + 4);
  bytes.fill(0, inside, end);
}

function hush(bytes: Uint8Array<ArrayBuffer>, from = 0, until = bytes.length) {
  for (const box of boxesIn(new DataView(bytes.buffer), from, until)) {
    if (words.has(box.type)) blank(bytes, box);
    else if (opened.has(box.type)) hush(bytes, box.inside, box.end);
  }
}

/** The film as it plays, and nothing that tells where it was taken. No more of it is read than what it says of itself. */
export async function stripVideoMetadata(film: Blob): Promise<Blob> {
  const bytesOf = async (start: number, end: number) => new Uint8Array(await film.slice(start, end).arrayBuffer());
  const parts: BlobPart[] = [];
  const seen = new Set<string>();
  let at = 0;
  for (;;) {
    const box = boxAt(new DataView((await bytesOf(at, at + 16)).buffer), at, film.size);
    if (!box) break;
    const speaks = words.has(box.type) || opened.has(box.type);
    const part = speaks ? await bytesOf(box.start, box.end) : film.slice(box.start, box.end);
    if (part instanceof Uint8Array) hush(part);
    parts.push(part);
    seen.add(box.type);
    at = box.end;
  }
  const isWhole = seen.has("moov") && seen.has("mdat"); // what some phones write behind that is no part of it
  return new Blob([...parts, isWhole ? "" : film.slice(at)], { type: film.type });
}
