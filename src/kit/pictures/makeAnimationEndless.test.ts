/*
 * Builds animations of two frames that run a limited number of times, passes them through
 * `makeAnimationEndless` and lets sharp read the result back.
 */
import sharp from "sharp";
import { expect, test } from "vitest";
import { makeAnimationEndless } from "./makeAnimationEndless";

test.each([
  ["gif", 1],
  ["gif", 3],
  ["webp", 1],
] as const)("a %s that runs %i times repeats without end", async (format, loop) => {
  const frames = ["red", "blue"].map((background) =>
    sharp({ create: { width: 9, height: 7, channels: 4, background } })
      .png()
      .toBuffer(),
  );
  const picture = await sharp(await Promise.all(frames), { join: { animated: true } })
    .toFormat(format, { loop, delay: [100, 100] })
    .toBuffer();
  const { loop: runs, pages } = await sharp(makeAnimationEndless(new Uint8Array(picture)), { animated: true }).metadata();
  // For sharp, 0 runs mean without end. The two pages show that no frame got lost.
  expect([runs, pages]).toEqual([0, 2]);
});
