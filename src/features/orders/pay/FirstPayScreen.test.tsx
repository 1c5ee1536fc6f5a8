import { renderToString } from "react-dom/server";
import { expect, test, vi } from "vitest";
import { readOrder } from "../../../kit/orders/Order";
import * as orders from "../../../kit/orders/ordersApi";
import { open, View } from "./FirstPayScreen";

test.each([
  ["online", "王者荣耀[语音连麦]"],
  ["hologram", "王者荣耀"],
])("the payment page shows the type of service %s as %s", async (type, text) => {
  vi.spyOn(orders, "loadOrder").mockResolvedValue(readOrder({ _display: { pname: "王者荣耀", type } } as never));
  const args = { id: "4", icon: "", name: "小北", isGiven: false };
  const model = open({ args, life: new AbortController().signal, close() {} } as never);
  await vi.waitFor(() => expect(model.order.value).toBeDefined());
  const html = renderToString(<View model={model} />).replaceAll("<!-- -->", "");
  expect(/王者荣耀[^<]*/.exec(html)?.[0]).toBe(text);
});
