/*
 * Opens the payment page's model on a faked order and checks what is drawn and how paying ends.
 * The tests wait for the order first, because it arrives asynchronously.
 */
import { renderToString } from "react-dom/server";
import { expect, test, vi } from "vitest";
import { readOrder } from "../../../kit/orders/Order";
import * as orders from "../../../kit/orders/ordersApi";
import { open, View } from "./FirstPayScreen";

function openPage(order: object, close = vi.fn()) {
  vi.spyOn(orders, "loadOrder").mockResolvedValue(readOrder(order as never));
  const args = { id: "4", icon: "", name: "小北", isGiven: false };
  return open({ args, life: new AbortController().signal, close } as never);
}

test.each([
  ["online", "王者荣耀[语音连麦]"],
  ["hologram", "王者荣耀"],
])("the payment page shows the type of service %s as %s", async (type, text) => {
  const model = openPage({ money: 3000, _display: { pname: "王者荣耀", type } });
  await vi.waitFor(() => expect(model.order.value).toBeDefined());
  // React puts empty comments between neighbouring texts when it renders to a string. With them,
  // the pattern below would stop at the first "<", before the type.
  const html = renderToString(<View model={model} />).replaceAll("<!-- -->", "");
  expect(/王者荣耀[^<]*/.exec(html)?.[0]).toBe(text);
});

// If the sum is missing or has a fraction, the order fails to load, and `pay` leaves the page
// open. A sum of zero or an order already paid closes it with true.
test.each([
  [{ ispay: "0" }, "fails"],
  [{ ispay: "0", money: "33.5" }, "fails"],
  [{ ispay: "0", money: "0" }, "ends without a payment"],
  [{ ispay: "1", money: 0 }, "ends without a payment"],
])("the payment page of the order %j %s", async (order, result) => {
  const close = vi.fn();
  const model = openPage(order, close);
  await vi.waitFor(() => expect(model.order.answer.is).toBe(result === "fails" ? "failed" : "ready"));
  await model.pay.run();
  expect(close.mock.calls).toEqual(result === "fails" ? [] : [[true]]);
});
