import { expect, test } from "vitest";
import { wordPairs } from "./words";

test("nobody describes a word with its own characters, and no sign of a word fits what is true of both", () => {
  const told = wordPairs.flatMap(({ words, both, own, short }) =>
    words.flatMap((word, side) =>
      [...both, ...(own[side] ?? []), ...(short[side] ?? [])].filter((line) => [...word].some((char) => line.includes(char))),
    ),
  );
  expect(told).toEqual([]);
  for (const { both, own, signs } of wordPairs) {
    expect([both.length, own[0].length, own[1].length]).toEqual([8, 4, 4]);
    expect(signs.flat().filter((sign) => both.join("|").includes(sign))).toEqual([]);
  }
});
