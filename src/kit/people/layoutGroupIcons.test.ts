import { expect, test } from "vitest";
import { layoutGroupIcons } from "./layoutGroupIcons";

const places = (count: number) =>
  layoutGroupIcons(Array(count).fill("a")).map(({ x, y }) => [x, y].map((at) => Number(at.toFixed(2))));

test.each([
  [0, []],
  [1, [[0, 0]]],
  [
    2,
    [
      [24, 11],
      [-2, 11],
    ],
  ],
  [
    3,
    [
      [13, 2],
      [25.99, 24.5],
      [0.01, 24.5],
    ],
  ],
])("the avatars of %i members have their places", (count, expected) => {
  expect(places(count)).toEqual(expected);
});

test("a large group shows its first five members", () => expect(places(9)).toEqual(places(5)));
