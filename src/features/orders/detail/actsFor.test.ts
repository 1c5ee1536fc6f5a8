/*
 * Checks which buttons an order offers in each state, by comparing `actsFor` and `mayCancel` with
 * a table. Each state is tried for both sides, paid and unpaid, and a second test covers paying by
 * the unit and rating.
 */
import { expect, test } from "vitest";
import { actsFor, mayCancel } from "./actsFor";

const paid = { isPaid: true, version: 1 };
const unpaid = { isPaid: false, version: 1 };
/** Paid by the unit, and its companion does not know of it yet. */
const bill = { isPaid: false, version: 0 };

/**
 * Each cell holds the offered words in the order in which `actsFor` returns them, joined by
 * spaces, with "cancel" last. An empty cell means that nothing is offered.
 */
const table = [
  // state, its buyer once it is paid, and before; its companion, and before
  ["sent", "cancel", "cancel", "reject accept", "accept"],
  ["accept", "service_complete cancel", "service_complete cancel", "service_god", "service_god"],
  ["service_god", "service_complete cancel", "service_complete cancel", "", ""],
  ["service_reject", "service_complete cancel", "service_complete cancel", "service_god", "service_god"],
  ["service_accept", "refund service_complete", "service_complete", "", ""],
  ["service_time", "refund service_complete", "service_complete", "", ""],
  ["refund", "", "", "refund_accept", "refund_accept"],
  ["refund_reject", "appeal service_complete", "appeal service_complete", "", ""],
  ["appeal", "", "", "", ""],
  ["service_complete", "evaluate", "", "evaluate", ""],
  ["cancel", "", "", "", ""],
  ["reject", "", "", "", ""],
  ["timeout", "", "", "", ""],
  ["refund_accept", "", "", "", ""],
  ["unknown", "", "", "", ""],
] as const;

test.each(table)("%s offers what the service would do", (state, ...offered) => {
  // The nesting gives the order of the columns: buyer paid, buyer unpaid, companion paid,
  // companion unpaid.
  const shown = (["buyer", "companion"] as const).flatMap((by) =>
    [paid, unpaid].map((money) => {
      // Only a completed order counts as served, so "evaluate" can appear in that row alone, and
      // there only in the paid columns.
      const order = { by, state, ...money, isServed: state === "service_complete", isRated: false };
      return [...actsFor(order), ...(mayCancel(order) ? ["cancel"] : [])].join(" ");
    }),
  );
  expect(shown).toEqual(offered);
});

test("what is paid by the unit is paid first, and nobody rates twice", () => {
  const order = { by: "buyer", state: "sent", ...bill, isServed: false, isRated: false } as const;
  // Version 0 is what makes "pay" appear. The unpaid orders of the table have version 1 and so
  // never offer it.
  expect([actsFor(order), mayCancel(order)]).toEqual([["pay"], false]);
  expect(actsFor({ ...order, ...paid, state: "service_complete", isServed: true, isRated: true })).toEqual([]);
});
