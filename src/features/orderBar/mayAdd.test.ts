/*
 * Runs mayAdd over five states of a paid order with gifts, once for each side, and expects no
 * state at all for the companion.
 */
import { expect, test } from "vitest";
import { mayAdd } from "./mayAdd";

test("its buyer adds gifts until it is over or its money is asked back", () => {
  const states = ["sent", "service_god", "service_accept", "refund", "service_complete"] as const;
  const may = (by: "buyer" | "companion") => states.filter((state) => mayAdd({ isPaid: true, version: 1, by, state }));
  expect([may("buyer"), may("companion")]).toEqual([["sent", "service_god", "service_accept"], []]);
});
