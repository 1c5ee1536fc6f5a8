/*
 * Stores one order by hand under the key that ends in 0, then keeps and forgets a second one, and
 * expects the first to be found still.
 */
import { expect, test } from "vitest";
import { Config, type Key } from "../../../base/phone/Config";
import { lastOrder } from "./lastOrder";

test("an order is remembered until it is seen paid, whatever else is ordered meanwhile", async () => {
  await Config.init();
  await Config.set("order.unpaid:0" as Key, JSON.stringify({ to: "order 1", id: 5, at: Date.now() })); // as one alone was kept
  lastOrder.keep("order 2", "6");
  lastOrder.forget("order 2");
  expect([lastOrder.find("order 1"), lastOrder.find("order 2")]).toEqual(["5", ""]);
});
