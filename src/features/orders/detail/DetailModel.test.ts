/*
 * Drives DetailModel through three states of a buyer's order, with fake timers and a faked
 * loadOrder, and counts the calls of askToRate.
 */
import { expect, test, vi } from "vitest";
import type { Serial } from "../../../../wire/requestSchema";
import { eventCenter } from "../../../base/events";
import * as rating from "../../../kit/orders/askToRate";
import type { Order } from "../../../kit/orders/Order";
import * as orders from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { DetailModel } from "./DetailModel";

test("the page of an order asks for a rating once the order is complete, but not after a refund", async () => {
  vi.useFakeTimers();
  const ask = vi.spyOn(rating, "askToRate").mockResolvedValue(undefined as never);
  const load = vi.spyOn(orders, "loadOrder");
  const order: Partial<Order> = { id: "4", by: "buyer" };
  // Returns the calls so far, not those of this state alone. The 1000 ms cover the model's pause
  // of 200 ms before it asks. As mayRate is true each time, the state alone makes the difference.
  const see = async (state: Order["state"]) => {
    load.mockResolvedValue({ ...order, mayRate: true, state } as Order);
    eventCenter.emit("Order.Change");
    await vi.advanceTimersByTimeAsync(1000);
    return ask.mock.calls.length;
  };
  load.mockResolvedValue({ ...order, state: "refund" } as Order);
  const entry = { args: { oid: "4" }, life: new AbortController().signal, pagesAbove: [], stack: { top: {} } };
  entry.stack.top = entry;
  new DetailModel(entry as unknown as Entry<{ oid: Serial }>);
  // Lets the first load finish, so that "refund" is the state before the events.
  await vi.advanceTimersByTimeAsync(0);
  expect([await see("refund_accept"), await see("service_complete")]).toEqual([0, 1]);
});
