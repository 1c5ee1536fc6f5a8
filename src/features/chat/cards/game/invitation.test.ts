import { expect, test } from "vitest";
import { invitationStateOf } from "./invitation";

test.each([
  ["a minute old", { time: 1000 }, 1060, 0],
  ["older", { time: 1000 }, 1061, 1],
  ["without a time", {}, 1000, 1],
  ["accepted long ago", { time: 1000, state: 3 }, 9999, 3],
  ["with invalid fields", { time: "x", state: "y" }, 1000, 1],
])("an invitation %s is open, late or answered", (_, record, now, state) => {
  expect(invitationStateOf(record, now)).toBe(state);
});
