/*
 * Builds small pictures with sharp and checks that the frame delays of an animation add up to the
 * reported duration, and that a still PNG yields 0.
 */
import sharp from "sharp";
import { expect, test } from "vitest";
import { animationDuration } from "./animationDuration";

const frame = (background: string) =>
  sharp({ create: { width: 9, height: 7, channels: 4, background } })
    .png()
    .toBuffer();

test.each(["gif", "webp"] as const)("one run of a %s takes as long as its frames", async (format) => {
  const frames = await Promise.all(["red", "#0f08", "blue"].map(frame));
  // Delays above 10 ms count as they are: 120 + 250 + 90 = 460.
  const options = { delay: [120, 250, 90], loop: 0 };
  const picture = await sharp(frames, { join: { animated: true } })
    .toFormat(format, options)
    .toBuffer();
  expect(animationDuration(new Uint8Array(picture))).toBe(460);
});

test("a still picture has no play time", async () => {
  expect(animationDuration(new Uint8Array(await frame("red")))).toBe(0);
});
