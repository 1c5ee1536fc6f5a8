import { expect, test } from "vitest";
import { mayMoveOrder } from "../../../wire/orderSteps";
import type { Order } from "./Order";
import { orderActionsInChat, orderActionsOnPage, shouldOpenRating } from "./orderActions";
import { orderTurnText } from "./orderTurnText";

const paid = { isPaid: true, version: 1, money: 3300 };
/** An unpaid order that is paid as gifts. The companion sees it before the payment. */
const unpaid = { ...paid, isPaid: false };
/** An unpaid order that is paid by the unit. The companion sees it only after the payment. */
const bill = { ...unpaid, version: 0 };

const common = { mayRate: false, mayBeginAgain: false };
type Case = [Order["state"], buyer: string, unpaid: string, companion: string, unpaid: string];

/** Actions on the order's page | above the chat, if those differ. */
const table: Case[] = [
  ["sent", "cancel |", "cancel |", "reject accept", "accept"],
  [
    "accept",
    "service_complete cancel | service_complete",
    "service_complete cancel | service_complete",
    "service_god",
    "service_god",
  ],
  ["service_god", "service_complete cancel |", "service_complete cancel |", "", ""],
  [
    "service_reject",
    "service_complete cancel | service_complete",
    "service_complete cancel | service_complete",
    "service_god |",
    "service_god |",
  ],
  ["service_accept", "refund service_complete", "service_complete", "", ""],
  ["service_time", "refund service_complete", "service_complete", "", ""],
  ["refund", "", "", "refund_accept | refund_reject refund_accept", ""],
  ["refund_reject", "appeal service_complete", "service_complete", "", ""],
  ["appeal", "", "", "", ""],
  ["service_complete", "", "", "", ""],
  ["cancel", "", "", "", ""],
  ["unknown", "", "", "", ""],
];

test.each(table)("an order in the state %s offers each side the steps that the service accepts", (state, ...offered) => {
  const shown = (["buyer", "companion"] as const).flatMap((by) =>
    [paid, unpaid].map((money) => {
      const order = { ...common, ...money, by, state };
      const page = [...orderActionsOnPage(order), ...(mayMoveOrder(order, by, "cancel") ? ["cancel"] : [])].join(" ");
      const chat = orderActionsInChat(order).join(" ");
      return page === chat ? page : `${page} | ${chat}`.trim();
    }),
  );
  expect(shown).toEqual(offered);
});

test("an order that is paid by the unit can only be accepted once it is paid", () => {
  const order = { ...common, ...bill, state: "sent" } as const;
  expect([orderActionsOnPage({ ...order, by: "buyer" }), orderActionsOnPage({ ...order, by: "companion" })]).toEqual([
    ["pay"],
    [],
  ]);
  expect([orderActionsInChat({ ...order, by: "buyer" }), orderActionsInChat({ ...order, by: "companion" })]).toEqual([[], []]);
});

test("the buyer is asked for a rating only when no other step is left", () => {
  const order = { ...common, ...paid, mayRate: true, by: "buyer" } as const;
  const told = (["refund_reject", "service_complete"] as const).map((state) => {
    const now = { ...order, state };
    return [orderActionsOnPage(now), orderActionsInChat(now), shouldOpenRating(now), orderTurnText(now)];
  });
  const open = ["appeal", "service_complete"];
  expect(told).toEqual([
    [open, open, false, "等你决定是否申诉"],
    [["evaluate"], ["evaluate"], true, "等你评价"],
  ]);
  const asked = (["refund", "refund_accept", "appeal"] as const).filter((state) => shouldOpenRating({ state, mayRate: true }));
  expect(asked).toEqual(["refund_accept", "appeal"]);
});

test("a refused companion can begin again above the chat when the service allows it", () => {
  const order = { ...common, ...paid, by: "companion", state: "service_reject" } as const;
  expect([orderActionsInChat(order), orderActionsInChat({ ...order, mayBeginAgain: true })]).toEqual([[], ["service_god"]]);
});

test.each([
  [bill, "sent", "未支付，等你支付", "未支付，等对方支付"],
  [unpaid, "sent", "未支付，等对方接单", "未支付，等你接单"],
  [unpaid, "service_accept", "未支付，等你完成", "未支付，等对方完成"],
  [unpaid, "service_complete", "未支付", "未支付"],
  [unpaid, "cancel", "", ""],
  [paid, "sent", "等对方接单", "等你接单"],
  [{ ...bill, money: 0 }, "service_accept", "等你完成", "等对方完成"],
] as const)("both sides read whose turn it is and whether the order is paid: %o, %s", (money, state, ...words) => {
  expect((["buyer", "companion"] as const).map((by) => orderTurnText({ ...common, ...money, by, state }))).toEqual(words);
});
