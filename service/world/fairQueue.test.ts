/*
 * Checks with four tasks and two places that each caller runs one task at a time, and that a
 * failed task frees its place.
 */
import { expect, test } from "vitest";
import { fairQueue } from "./fairQueue";

test("a caller with many tasks delays only himself, and the number of running tasks is limited", async () => {
  const take = fairQueue(2);
  const begun: string[] = [];
  const ends = new Map<string, () => void>();
  const all = ["ann 1", "ann 2", "ben 1", "cat 1"].map((name) =>
    take(name.slice(0, 3), () => {
      begun.push(name);
      return new Promise<void>((done, fail) => ends.set(name, name === "ann 1" ? () => fail(new Error("No photo")) : done));
    }).catch(() => {}),
  );
  // `ann 2` is passed over because ann is busy, and `cat 1` waits because both places are taken.
  await expect.poll(() => begun).toEqual(["ann 1", "ben 1"]);
  ends.get("ben 1")?.();
  await expect.poll(() => begun).toEqual(["ann 1", "ben 1", "cat 1"]);
  ends.get("ann 1")?.();
  await expect.poll(() => begun).toEqual(["ann 1", "ben 1", "cat 1", "ann 2"]);
  for (const end of ends.values()) end();
  await Promise.all(all);
});
