/*
 * Runs videoDimensions on bytes in memory instead of stored uploads. Each row gives a container,
 * its bytes and the expected size, or undefined where no size may be reported.
 */
import { readFile } from "node:fs/promises";
import { expect, test } from "vitest";
import { videoDimensions } from "./videoDimensions";
import { bundledVideo } from "./videos";

/** A header, a segment of unknown length, and in it an audio track and a video track of 300 × 150 pixels. */
const recorded = "1a45dfa381ff1853806701ffffffffffffff1549a96682aabb1654ae6b94ae84e182b581ae8c838101e087b082012cba8196";

// In the recording 012c is a width of 300. The huge one has 3e80, 16000, above the limit of 4096.
// The audio file has a complete tkhd of 24 bytes, but its width and height are 0.
test.each([
  ["a clip", "webm", readFile("service/pictures/clips/3.webm"), { width: bundledVideo(3).width, height: bundledVideo(3).height }],
  ["a live recording", "webm", Buffer.from(recorded, "hex"), { width: 300, height: 150 }],
  ["a huge video", "webm", Buffer.from(recorded.replace("b082012c", "b0823e80"), "hex"), undefined],
  ["a broken file with a valid start", "webm", Buffer.alloc(9999, "1a45dfa380b082ba82", "hex"), undefined],
  ["an audio file", "mp4", Buffer.from("0000ftypM4A \0\0\0\x18tkhd\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0"), undefined],
] as const)("the size of %s", async (_, container, bytes, size) => {
  const film = await bytes;
  // subarray stops at the end of the buffer, so a read may return fewer bytes than asked for.
  const read = async (start: number, end: number) => film.subarray(start, end);
  expect(await videoDimensions({ size: film.length, read }, container)).toEqual(size);
});
