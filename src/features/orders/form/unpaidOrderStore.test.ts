/*
 * Starts from a single stored object instead of a list, then keeps and forgets a second order, and
 * expects the first to be found still.
 */
import { expect, test } from "vitest";
import { Config, type ConfigKey } from "../../../base/phone/Config";
import { unpaidOrderStore } from "./unpaidOrderStore";

test("an unpaid order is stored until its form has seen it paid, whatever else is ordered meanwhile", async () => {
  await Config.init();
  // the format of earlier versions, which stored only one order
  await Config.set("order.unpaid:0" as ConfigKey, JSON.stringify({ to: "order 1", id: 5, at: Date.now() }));
  unpaidOrderStore.keep("order 2", "6");
  unpaidOrderStore.forget("order 2");
  // The number 5 is found as the text "5", a forgotten order as an empty text.
  expect([unpaidOrderStore.find("order 1"), unpaidOrderStore.find("order 2")]).toEqual(["5", ""]);
});
