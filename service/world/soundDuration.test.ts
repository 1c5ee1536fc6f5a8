/*
 * Checks play times against two stored clips and against small MP4 files built here from nested
 * boxes. Broken files must give undefined instead of an error.
 */
import { readFile } from "node:fs/promises";
import { expect, test } from "vitest";
import { soundDuration } from "./soundDuration";

/**
 * Numbers become 32-bit big-endian words, and the size in front counts its own 8 bytes:
 * `box("ftyp", [0])` is 12 bytes long.
 */
const box = (type: string, ...content: (number[] | Buffer)[]): Buffer => {
  const inside = Buffer.concat(
    content.map((part) => (Buffer.isBuffer(part) ? part : Buffer.from(Uint32Array.from(part).buffer).swap32())),
  );
  const head = Buffer.alloc(8);
  head.writeUInt32BE(inside.length + 8);
  head.write(type, 4);
  return Buffer.concat([head, inside]);
};
/** An MP4 whose track 1 counts in milliseconds. Its headers claim a length of one second. */
const recording = (samples: number[], ...runs: Buffer[]) =>
  Buffer.concat([
    box("ftyp", [0]),
    box(
      "moov",
      box("mvhd", [0, 0, 0, 1000, 1000]),
      box("mvex", box("trex", [0, 1, 1, 50, 0, 0])),
      box(
        "trak",
        box("tkhd", [0, 0, 0, 1]),
        box(
          "mdia",
          box("mdhd", [0, 0, 0, 1000, 1000]),
          box("minf", box("stbl", box("stts", [0, samples.length / 2, ...samples]))),
        ),
      ),
    ),
    ...runs.map((run) => box("moof", box("traf", box("tfhd", [0, 1]), run))),
  ]);

// The table gives 20 × 300 + 1 × 3500 = 9500 ms. In the fragments, flag 0x100 means that each
// sample has its own duration, 1500 + 2000; the other run takes the default of 50 from `trex`, 100
// × 50, so 8500 ms in all.
test.each([
  ["an Ogg", readFile("service/voice/clips/welcome.opus"), 7],
  ["a WebM", readFile("service/pictures/clips/3.webm"), 6],
  ["an MP4 with one table", recording([300, 20, 1, 3500]), 9],
  ["an MP4 that was written during the recording", recording([], box("trun", [0x100, 2, 1500, 2000]), box("trun", [0, 100])), 8],
  ["an incomplete file", recording([300, 20]).subarray(0, 60), undefined],
  ["an invalid file", Buffer.from("OggS"), undefined],
])("the length of %s is that of its samples", async (_, file, seconds) => {
  const length = soundDuration(await file);
  // The `&&` lets undefined through, which `Math.floor` would turn into NaN.
  expect(length && Math.floor(length)).toBe(seconds);
});
