/*
 * Runs mayAddGifts over five states of a paid order with gifts, once for each side, and expects no
 * state at all for the companion.
 */
import { expect, test } from "vitest";
import { mayAddGifts } from "./mayAddGifts";

test("a buyer can add gifts until the order is over or he asks for a refund", () => {
  const states = ["sent", "service_god", "service_accept", "refund", "service_complete"] as const;
  const may = (by: "buyer" | "companion") => states.filter((state) => mayAddGifts({ isPaid: true, version: 1, by, state }));
  expect([may("buyer"), may("companion")]).toEqual([["sent", "service_god", "service_accept"], []]);
});
