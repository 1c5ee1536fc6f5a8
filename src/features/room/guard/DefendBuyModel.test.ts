/*
 * Checks what `DefendBuyModel` hands to the payment for different vouchers. The request for the
 * bag is replaced, and a registered `pay` that succeeds records the purchase.
 */
import { expect, test, vi } from "vitest";
import { registerManager } from "../../../base/managers";
import { ask } from "../../../base/requests/ask";
import { Toast } from "../../../kit/dialogs/Toast";
import { DefendBuyModel } from "./DefendBuyModel";

vi.mock("../../../base/requests/ask", () => ({ ask: vi.fn() }));
vi.spyOn(Toast, "show").mockReturnValue();
const pay = vi.fn(async () => true);
registerManager("pay", { pay });

const args = { room: { rid: 7 }, to: 1, name: "主播", type: 2, has: [] };
const open = () => new DefendBuyModel({ args, life: new AbortController().signal, close: vi.fn() } as never);

test("a user who buys before his bag has loaded still pays with the voucher in it", async () => {
  // The mock replaces `tell` when it is called, so the model must have asked for the bag before
  // `tell()` runs; otherwise the purchase would wait for ever.
  let tell = () => {};
  const card = { id: 9, num: 1, type: "radio-defend" };
  vi.mocked(ask).mockImplementation(() => new Promise((done) => (tell = () => done({ 2: card } as never))));
  const bought = open().buy.run();
  tell();
  await bought;
  expect(pay).toHaveBeenCalledWith(
    expect.objectContaining({ way: "available", params: expect.objectContaining({ cid: "9" }) }),
    expect.anything(),
  );
});

// Only a coupon with `only_newpay` 1 and `state` 0 is kept from the balance. The sum due is 4700
// in each case, so these fields change the way of paying and not the price.
test.each([
  ["1", "0", undefined, expect.stringContaining("仅限首次充值")],
  ["1", "1", "available", ""],
  ["0", "0", "available", ""],
])("a coupon with `only_newpay` %s and `state` %s is tried with: %s", async (only_newpay, state, way, notFromBalance) => {
  vi.mocked(ask).mockResolvedValue({
    2: { id: "8", num: "1", type: "coupon", duction_money: "500", only_newpay, state },
  } as never);
  await open().buy.run();
  const [purchase] = pay.mock.lastCall as unknown as [object];
  // `toMatchObject` wants an expected key to exist even if its value is undefined, so `way` is
  // filled in first.
  expect({ way: undefined, ...purchase }).toMatchObject({ way, notFromBalance, due: 4700 });
});
