/*
 * Compares the lazy sort with a full stable sort, at sizes up to and beyond its selection of 200.
 */
import { expect, test } from "vitest";
import { sortLazily } from "./sortLazily";

test.each([0, 1, 200, 1000])("the highest of %i items come first, and equal ones keep their order", (length) => {
  // Only 101 different worths are possible, so lists of 200 and 1000 must contain equal items.
  const items = Array.from({ length }, (_, place) => ({ place, worth: (place * 7919) % 101 }));
  expect([...sortLazily(items, ({ worth }) => worth)]).toEqual([...items].sort((a, b) => b.worth - a.worth));
});
