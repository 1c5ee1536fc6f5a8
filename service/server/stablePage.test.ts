import { expect, test } from "vitest";
import { stablePage } from "./stablePage";

test("a reader misses no entry on later pages although the list has changed, and the first page shows it as it is", () => {
  const read = (list: string, page: number) =>
    stablePage({ me: { uid: 7 }, device: "phone" }, "people", [...list], (one) => one, `${page}`, 2);
  expect(read("abcde", 1)).toEqual({ rows: ["a", "b"], more: true });
  expect(read("cxabde", 2)).toEqual({ rows: ["c", "d"], more: true }); // c has moved ahead of the rows on page 1
  expect(read("cxab", 3)).toEqual({ rows: [], more: false }); // page 3 had only "e", which is no longer in the list
  expect(read("cxab", 1)).toEqual({ rows: ["c", "x"], more: true });
});
