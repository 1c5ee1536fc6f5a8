/*
 * Builds small MP4 films in memory from nested boxes and checks what `stripVideoMetadata` makes of
 * them. One test hides a location in several boxes, before or after the picture data, and compares
 * byte positions with the original. The other expects input that is not a complete MP4 back byte
 * for byte.
 */
import { expect, test } from "vitest";
import { stripVideoMetadata } from "./stripVideoMetadata";

const box = (type: string, ...content: (string | Uint8Array)[]): Buffer<ArrayBuffer> => {
  const inside = Buffer.concat(content.map((part) => (typeof part === "string" ? Buffer.from(part, "latin1") : part)));
  const head = Buffer.alloc(8);
  // The length includes the 8 bytes of the head, so `box("ftyp")` without content has length 8.
  head.writeUInt32BE(inside.length + 8);
  head.write(type, 4, "latin1");
  return Buffer.concat([head, inside]);
};
const place = "+31.2304+121.4737/";
const apple = [box("keys", "mdtacom.apple.quicktime.location.ISO6709"), box("ilst", box("\0\0\0\x01", box("data", place)))];
const udta = box("udta", box("\xa9xyz", "\0\x12\x15\xc7", place), box("loci", place));
/** A box that is too long for 32 bits has its length after its name. */
const data = Buffer.from("\0\0\0\x01mdat\0\0\0\0\0\0\0\x1apictures  ", "latin1");

test.each([
  ["before its pictures", (moov: Buffer) => [moov, data]],
  ["after its pictures", (moov: Buffer) => [data, moov, box("uuid", place), `SEFH${place}`]],
])("a video that tells the place %s is sent without the place, and all other data keep their position", async (_, order) => {
  const tracks = [box("mvhd", "head"), box("trak", box("tkhd", "track"), udta, box("meta", ...apple))];
  const moov = box("moov", ...tracks, udta, box("meta", ...apple));
  const film = new Blob([box("ftyp", "qt  "), ...order(moov)] as BlobPart[]);
  const [before, after] = await Promise.all(
    [film, await stripVideoMetadata(film)].map(async (one) => Buffer.from(await one.arrayBuffer())),
  );
  expect(after?.toString("latin1")).not.toMatch(/31\.23|ISO6709|xyz|loci/);
  // Equal positions show that blanked boxes kept their length; cutting out a `udta` would move
  // everything behind it forward.
  for (const part of ["ftyp", "mvhd", "tkhd", "trak", "mdat", "pictures"])
    expect(after?.indexOf(part)).toBe(before?.indexOf(part));
});

// The last box of the second film announces 26 bytes (0x1a) but only 20 are there.
test.each([
  ["of another format", Buffer.from("1a45dfa39f4286810142f7810142f28104", "hex")],
  ["that is cut short", Buffer.concat([box("ftyp"), box("moov"), data.subarray(0, 20)])],
])("a video %s is sent unchanged", async (_, film) => {
  expect(Buffer.from(await (await stripVideoMetadata(new Blob([film]))).arrayBuffer())).toEqual(film);
});
