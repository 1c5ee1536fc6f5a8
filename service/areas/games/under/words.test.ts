/*
 * Checks the parsed word pairs, so that a faulty edit of the text fails here.
 */
import { expect, test } from "vitest";
import { wordPairs } from "./words";

test("no clue contains a character of its word, and no sign of one word is in a clue for both", () => {
  // Gathers the offending clues themselves, so a failure shows them.
  const told = wordPairs.flatMap(({ words, both, own, short }) =>
    words.flatMap((word, side) =>
      [...both, ...(own[side] ?? []), ...(short[side] ?? [])].filter((line) => [...word].some((char) => line.includes(char))),
    ),
  );
  expect(told).toEqual([]);
  for (const { both, own, signs } of wordPairs) {
    expect([both.length, own[0].length, own[1].length]).toEqual([8, 4, 4]);
    // The separator prevents matches across two clues; an empty sign fails, since any string
    // includes it.
    expect(signs.flat().filter((sign) => both.join("|").includes(sign))).toEqual([]);
  }
});
