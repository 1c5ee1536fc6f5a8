import { expect, test } from "vitest";
import type { PopularRow } from "../rankApi";
import { popularityLabel } from "./popularityLabel";
import { timeLeft } from "./timeLeft";

test.each([
  [90_000, "1天"],
  [7200, "2小时"],
  [59, "0分钟"],
  [-500, "0分钟"],
])("a pair has %i seconds left: %s", (seconds, text) => expect(timeLeft(seconds)).toBe(text));

test.each<[fame: PopularRow["fame"], level: number, text: string]>([
  ["attestation", 0, "认证"],
  ["defend", 1, "CP"],
  ["defend", 2, "甜心"],
  ["title", 3, ""],
  [undefined, 1, ""],
])("popular for %s %i: %s", (fame, level, text) => expect(popularityLabel({ fame, level })).toBe(text));
