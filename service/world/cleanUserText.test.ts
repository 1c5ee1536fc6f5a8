/*
 * Checks that counting and cutting treat a joined emoji or a flag as one character, and that a cut
 * also works on very long texts.
 */
import { expect, test } from "vitest";
import { countCharacters, truncateText } from "../../wire/truncateText";

test.each([
  ["一二三四", 4, "一二三"],
  ["👨‍👩‍👧‍👦❤️👍🏽🇨🇳", 4, "👨‍👩‍👧‍👦❤️👍🏽"],
  [`e${"\u0301".repeat(30)}`, 31, `e${"\u0301".repeat(2)}`], // combining marks do not get around the limit
])("%s has %i characters, and is cut after three without splitting one", (text, length, three) => {
  expect([countCharacters(text), truncateText(text, 3)]).toEqual([length, three]);
});

test("a text of any length is cut quickly, and an emoji is never split", () => {
  const family = "👨‍👩‍👧‍👦";
  // A family is one character but 11 UTF-16 units (four emoji of 2, three joiners), so two add 22.
  for (const blanks of [197, 198, 199, 200])
    expect(truncateText(" ".repeat(blanks) + family.repeat(3), blanks + 2)).toHaveLength(blanks + 22);
  expect(truncateText("你好".repeat(500_000), 5000)).toHaveLength(5000);
});
