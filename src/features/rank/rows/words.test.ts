/*
 * Checks the Chinese wording of times left and of reasons for popularity.
 */
import { expect, test } from "vitest";
import type { PopularRow } from "../rankApi";
import { formatTimeLeft } from "./formatTimeLeft";
import { popularityLabel } from "./popularityLabel";

// 90,000 seconds are 1.04 days, cut to 1. Both 59 and -500 reach no unit and fall back to minutes.
test.each([
  [90_000, "1天"],
  [7200, "2小时"],
  [59, "0分钟"],
  [-500, "0分钟"],
])("%i seconds left are shown as %s", (seconds, text) => expect(formatTimeLeft(seconds)).toBe(text));

test.each<[fame: PopularRow["fame"], level: number, text: string]>([
  ["attestation", 0, "认证"],
  ["defend", 1, "CP"],
  ["defend", 2, "甜心"],
  ["title", 3, ""],
  [undefined, 1, ""],
])("popularity for %s at level %i is labelled “%s”", (fame, level, text) => expect(popularityLabel({ fame, level })).toBe(text));
