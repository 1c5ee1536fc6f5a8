import { expect, test, vi } from "vitest";
import { eventCenter } from "../../../base/events";
import * as rating from "../../../kit/orders/askToRate";
import type { Order } from "../../../kit/orders/Order";
import * as orders from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { DetailModel } from "./DetailModel";

test("an order's own page asks how it was once it was served to its end, and not where the money went back", async () => {
  vi.useFakeTimers();
  const ask = vi.spyOn(rating, "askToRate").mockResolvedValue(undefined as never);
  const load = vi.spyOn(orders, "loadOrder");
  const see = async (state: Order["state"]) => {
    load.mockResolvedValue({ id: 4, by: "buyer", mayRate: true, state } as Order);
    eventCenter.emit("Order.Change");
    await vi.advanceTimersByTimeAsync(1000);
    return ask.mock.calls.length;
  };
  load.mockResolvedValue({ id: 4, by: "buyer", state: "refund" } as Order);
  new DetailModel({ args: { oid: 4 }, life: new AbortController().signal, pagesAbove: [] } as unknown as Entry<{ oid: number }>);
  await vi.advanceTimersByTimeAsync(0);
  expect([await see("refund_accept"), await see("service_complete")]).toEqual([0, 1]);
});
