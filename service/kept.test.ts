import { readFileSync, writeFileSync } from "node:fs";
import { expect, test } from "vitest";
import { parts } from "./world/kept";
import { shelves } from "./world/kept/Shelf";

import.meta.glob(["./areas/**/*.ts", "!**/*.test.ts"], { eager: true });

/** Whatever any world may hold. What comes new is added here by itself. */
const list = "service/kept.txt";

test("what an old world holds is still read", () => {
  const read = [...[...parts.keys()].map((name) => `records ${name}`), ...[...shelves.keys()].map((name) => `shelves ${name}`)];
  const known = readFileSync(list, "utf8").trimEnd().split("\n");
  expect(
    known.filter((name) => !read.includes(name)),
    "A name that changes loses what stands under it. Take one out of the list once its data is moved or not wanted.",
  ).toEqual([]);
  if (read.length > known.length) writeFileSync(list, `${read.sort().join("\n")}\n`);
});
