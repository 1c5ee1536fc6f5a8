/*
 * Checks that `claim` refuses a folder while its owner still listens, and grants it otherwise.
 */
import { mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { claim } from "./claim";

test("a world has one service at a time, and whoever was killed leaves it free", async () => {
  const folder = mkdtempSync(join(tmpdir(), "quorin-"));
  expect([await claim(folder), await claim(folder)]).toEqual([true, false]);
  // Port 1 sends no matching word, and "a" is no port number.
  for (const left of ["1 nobody listens there", "a damaged file"]) {
    writeFileSync(join(folder, "owner"), left);
    expect(await claim(folder)).toBe(true);
  }
});
