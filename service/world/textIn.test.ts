/*
 * Checks that joined emoji count and are cut as one character, while a long pile of accents is
 * counted singly.
 */
import { expect, test } from "vitest";
import { cut, lengthOf } from "../../wire/cut";

test.each([
  ["一二三四", 4, "一二三"],
  ["👨‍👩‍👧‍👦❤️👍🏽🇨🇳", 4, "👨‍👩‍👧‍👦❤️👍🏽"],
  [`e${"\u0301".repeat(30)}`, 31, `e${"\u0301".repeat(2)}`], // no way around a limit
])("%s has %i characters, and three of them are whole", (text, length, three) => {
  expect([lengthOf(text), cut(text, 3)]).toEqual([length, three]);
});
