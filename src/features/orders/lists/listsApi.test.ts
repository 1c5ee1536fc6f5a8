/*
 * Replaces the request by a fixed reply and checks the sum that the loader works out for a paid
 * order.
 */
import { expect, test, vi } from "vitest";
import { ask } from "../../../base/requests/ask";
import { createOrderPageLoader } from "./listsApi";

vi.mock("../../../base/requests/ask", () => ({ ask: vi.fn() }));

// Version 0 multiplies, 500 x 3 = 1500, and its `money` of 1 must be ignored. The other versions
// take `money` as it is.
test.each([
  ["per unit shows the price of all units", { version: 0, price: "500", num: "3", money: 1 }, 1500],
  ["with gifts shows their price", { version: 2, price: "500", num: "3", money: 1234 }, 1234],
  ["with gifts shows their price, also if sent as texts", { version: "1", price: "500", num: "3", money: "1234" }, 1234],
])("an order that is paid %s", async (_, paid, money) => {
  const row = { oid: "7", id: "70", ...paid };
  vi.mocked(ask).mockResolvedValue([row] as never);
  const { rows } = await createOrderPageLoader("sent")(1, new AbortController().signal);
  expect(rows).toMatchObject([{ oid: "7", id: "70", money }]);
});
