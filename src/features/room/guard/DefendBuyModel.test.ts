import { expect, test, vi } from "vitest";
import { registerManager } from "../../../base/managers";
import { Toast } from "../../../kit/dialogs/Toast";
import { DefendBuyModel } from "./DefendBuyModel";
import { loadHeld } from "./guardApi";

vi.mock("./guardApi", () => ({ loadHeld: vi.fn() }));

test("a user who buys before his bag has loaded still pays with the card in it", async () => {
  vi.spyOn(Toast, "show").mockReturnValue();
  const pay = vi.fn(async () => true);
  registerManager("pay", { pay });
  let tell = () => {};
  const card = { id: 9, count: 1, off: 0, isCoupon: false };
  vi.mocked(loadHeld).mockImplementation(() => new Promise((done) => (tell = () => done(new Map([[2, card]])))));
  const args = { room: { rid: 7 }, to: 1, name: "主播", type: 2, has: [] };
  const model = new DefendBuyModel({ args, life: new AbortController().signal, close: vi.fn() } as never);
  const bought = model.buy.run();
  tell();
  await bought;
  expect(pay).toHaveBeenCalledWith(
    expect.objectContaining({ way: "available", params: expect.objectContaining({ cid: "9" }) }),
    expect.anything(),
  );
});
