import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { persistentMapsByName } from "./world/kept";
import { diskTables } from "./world/kept/DiskTable";

import.meta.glob(["./areas/**/*.ts", "!**/*.test.ts"], { eager: true });

const hint = `Whatever any world may hold stands in service/kept.txt: add what is new.
A name that changes loses what stands under it. Take one out once its data is moved or not wanted.`;

test("the service still reads all names under which older worlds store data", () => {
  const read = [
    ...[...persistentMapsByName.keys()].map((name) => `records ${name}`),
    ...[...diskTables.keys()].map((name) => `shelves ${name}`),
  ];
  expect(read.sort(), hint).toEqual(readFileSync("service/kept.txt", "utf8").trimEnd().split("\n"));
});
