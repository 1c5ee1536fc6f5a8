import { expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { registerNative } from "../../../device/channel";
import { buyInStore } from "./buyInStore";
import { paidAt } from "./paidAt";
import { credit } from "./storeApi";

vi.mock("./storeApi", () => ({ credit: vi.fn() }));

test("a store that gives no receipt has sold nothing", async () => {
  const methods = { getProducts: () => ["coins"], getReceiptData: () => "", buyProductWithoutFinish: () => undefined };
  registerNative("phone.store", { methods });
  expect(await buyInStore({ type: "recharge", money: 100, productId: "coins" }, { setLabel() {} } as never)).toBe(false);
  expect(credit).not.toHaveBeenCalled();
  expect(Config.get(paidAt)).toBeUndefined();
});
