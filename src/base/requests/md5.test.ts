/*
 * Compares `md5` with Node's digest for 0 to 199 UTF-16 units, which crosses several 64-byte block
 * limits.
 */
import { createHash } from "node:crypto";
import { expect, test } from "vitest";
import { md5 } from "./md5";

test("md5 gives the right digest for texts of every length", () => {
  for (let length = 0; length < 200; length++) {
    const text = "月a&=é".repeat(length).slice(0, length);
    expect(md5(text)).toBe(createHash("md5").update(text).digest("hex"));
  }
});
