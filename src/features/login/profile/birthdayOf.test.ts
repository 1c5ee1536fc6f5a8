/*
 * Checks both ends of the accepted years and the days just outside them, 29 February with and
 * without a leap year, and digits that form no date or are too few.
 */
import { expect, test } from "vitest";
import { birthdayOf } from "./birthdayOf";

test.each([
  ["19980808", "1998-08-08"],
  ["20000229", "2000-02-29"],
  ["19700101", "1970-01-01"],
  ["20101231", "2010-12-31"],
  ["20100229", undefined],
  ["19691231", undefined],
  ["20110101", undefined],
  ["20001301", undefined],
  ["20000100", undefined],
  ["20000431", undefined],
  ["2000043", undefined],
])("the digits %s are read as the birthday %s", (digits, birthday) => {
  expect(birthdayOf(digits)).toBe(birthday);
});
