import { expect, test } from "vitest";
import { sortLazily } from "./sortLazily";

test.each([0, 1, 200, 1000])("of %i the highest come first, and equals in their order", (length) => {
  const items = Array.from({ length }, (_, place) => ({ place, worth: (place * 7919) % 101 }));
  expect([...sortLazily(items, ({ worth }) => worth)]).toEqual([...items].sort((a, b) => b.worth - a.worth));
});
