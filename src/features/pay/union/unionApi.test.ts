/*
 * Checks the edges of `toUnionId`: empty text, leading zeros, the largest accepted id and one
 * above it.
 */
import { expect, test } from "vitest";
import { toUnionId } from "./unionApi";

test("a union's id is what the field shows, or 0 if the service could not store it", () => {
  expect(["", "007", "9223372036854775807", "9999999999999999999"].map(toUnionId)).toEqual([
    "0",
    "7",
    "9223372036854775807",
    "0",
  ]);
});
