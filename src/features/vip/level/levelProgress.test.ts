/*
 * Checks the rounding and the limits of the progress within a level.
 */
import { expect, test } from "vitest";
import { levelProgress } from "./levelProgress";

// 12345 cents are 123.45 coins: 23.45 past the start become 24, and 376.55 missing become 377.
test.each([
  [12_345, 100, 500, { spent: 24, span: 400, missing: 377, ratio: expect.closeTo(0.0586) }],
  [10_000, 100, 500, { spent: 0, span: 400, missing: 400, ratio: 0 }],
  [0, 100, 500, { spent: 0, span: 400, missing: 500, ratio: 0 }],
  [60_000, 100, 500, { spent: 500, span: 400, missing: 0, ratio: 1 }],
  [60_000, 500, 500, undefined],
])("the progress of %i cents on a level from %i to %i coins", (given, start, next, progress) => {
  expect(levelProgress({ given, start, next })).toEqual(progress);
});
