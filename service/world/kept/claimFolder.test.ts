/*
 * Checks that `claimFolder` lets exactly one of several simultaneous calls win, with or without an
 * old owner file.
 */
import { mkdtempSync, readdirSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { claimFolder } from "./claimFolder";

test("only one service at a time can open a world, and one that was killed leaves it free", async () => {
  for (const left of ["1 nobody listens there", "a damaged file", undefined]) {
    const folder = mkdtempSync(join(tmpdir(), "quorin-"));
    if (left) writeFileSync(join(folder, "owner"), left);
    // All three calls list the folder before any of them waits, so they compete for the same next
    // file name.
    const atOnce = await Promise.all([claimFolder(folder), claimFolder(folder), claimFolder(folder)]);
    expect(atOnce.sort()).toEqual([false, false, true]);
    expect([await claimFolder(folder), readdirSync(folder)]).toEqual([false, [left ? "owner-1" : "owner"]]);
  }
});
