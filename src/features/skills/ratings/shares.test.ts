/*
 * Checks the percentages of the statistics panel and the split of a score into full and partial
 * stars.
 */
import { expect, test } from "vitest";
import { starsFor } from "./Star";
import { percentagesOf, percentDifference } from "./shares";

test("shares and differences are in percent, and 0 if there is nothing to compare with", () => {
  expect(percentagesOf([6, 2, 0, 0, 2])).toEqual([60, 20, 0, 0, 20]);
  expect(percentagesOf([0, 0, 0, 0, 0])).toEqual([0, 0, 0, 0, 0]);
  expect([percentDifference(4.8, 4), percentDifference(4.5, 5), percentDifference(5, 0)]).toEqual(["20.00", "10.00", "0.00"]);
});

// The columns are the score, its full stars and the partial star's picture. 4.49 and 4.5 lie on
// either side of the half, and 7 is capped at five.
test.each([
  [0, 0, undefined],
  [Number.NaN, 0, undefined],
  [-1, 0, undefined],
  [3, 3, undefined],
  [4.49, 4, "icon_star1.png"],
  [4.5, 4, "icon_star2.png"],
  [7, 5, undefined],
])("%d is drawn as %i full stars and %s", (value, full, last) => {
  expect(starsFor(value)).toEqual({ full, ...(last && { last }) });
});
