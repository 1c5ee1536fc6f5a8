/*
 * Checks which steps an order offers to its buyer and its companion, and who may add gifts. A
 * table covers the states with rating and a new start switched off, and separate tests then switch
 * these on. Each case merges a state, a payment and a side into one order.
 */
import { expect, test } from "vitest";
import { actsFor, mayAdd } from "./actsFor";

const gifts = { isPaid: true, version: 1 };
/**
 * Differs from `bill` in the version alone, which is enough to change the companion's steps: in
 * the state "sent" this one can be accepted, the other offers nothing.
 */
const unpaid = { isPaid: false, version: 1 };
/** Paid by the unit, and not yet. */
const bill = { isPaid: false, version: 0 };

/**
 * Each cell lists the steps in the order in which they are shown, separated by spaces. An empty
 * cell means no steps, as in the row for an unknown state.
 */
const table = [
  // state; its buyer's steps once it is paid, and before; its companion's, before, and before by the unit
  ["sent", "", "", "reject accept", "accept", ""],
  ["accept", "service_complete", "service_complete", "service_god", "service_god", "service_god"],
  ["service_god", "", "", "", "", ""],
  ["service_reject", "service_complete", "service_complete", "", "", ""],
  ["service_accept", "refund service_complete", "service_complete", "", "", ""],
  ["service_time", "refund service_complete", "service_complete", "", "", ""],
  ["refund", "", "", "refund_reject refund_accept", "", ""],
  ["refund_reject", "appeal service_complete", "service_complete", "", "", ""],
  ["refund_accept", "", "", "", "", ""],
  ["appeal", "", "", "", "", ""],
  ["service_complete", "", "", "", "", ""],
  ["unknown", "", "", "", "", ""],
] as const;

const common = { mayRate: false, mayBeginAgain: false };

test.each(table)("%s offers each side its next steps", (state, ...steps) => {
  // These five results must keep the order of the table's columns: the buyer paid and unpaid, then
  // the companion paid, unpaid and by the unit.
  const shown = [
    ...[gifts, unpaid].map((money) => actsFor({ ...common, ...money, state, by: "buyer" })),
    ...[gifts, unpaid, bill].map((money) => actsFor({ ...common, ...money, state, by: "companion" })),
  ];
  // An empty list joins to an empty string, which matches an empty cell.
  expect(shown.map((acts) => acts.join(" "))).toEqual(steps);
});

test("who may rate does so where nothing else is to be done", () => {
  const order = { ...common, ...gifts, state: "service_complete", mayRate: true } as const;
  expect([actsFor({ ...order, by: "buyer" }), actsFor({ ...order, by: "companion" })]).toEqual([["evaluate"], ["evaluate"]]);
  // The order may still be rated here, but the open steps after a rejected refund take precedence.
  expect(actsFor({ ...order, by: "buyer", state: "refund_reject" })).toEqual(["appeal", "service_complete"]);
  // An unpaid order offers no rating, even with `mayRate` set.
  expect(actsFor({ ...order, by: "buyer", isPaid: false })).toEqual([]);
  // With `mayBeginAgain` a rejected service can be started again. The table has no step for the
  // companion in this state, because `common` switches that off.
  expect(actsFor({ ...order, by: "companion", state: "service_reject", mayRate: false, mayBeginAgain: true })).toEqual([
    "service_god",
  ]);
});

test("its buyer adds gifts until it is over or its money is asked back", () => {
  const states = ["sent", "service_god", "service_accept", "refund", "service_complete"] as const;
  const may = (by: "buyer" | "companion") => states.filter((state) => mayAdd({ ...common, ...gifts, by, state }));
  // The buyer loses "refund" and "service_complete" from the five states, and the companion may
  // not add gifts in any of them.
  expect([may("buyer"), may("companion")]).toEqual([["sent", "service_god", "service_accept"], []]);
});
