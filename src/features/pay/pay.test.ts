import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { requestName } from "../../base/requests/requestName";
import { XhrError } from "../../base/requests/XhrError";
import { DataRepository } from "../../base/session/DataRepository";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../kit/dialogs/Toast";
import { choosePayWay } from "./choosePayWay";
import { confirmRepeat } from "./lost/confirmRepeat";
import { pay } from "./pay";
import { endPaymentOrder, findLostPayments, payByBalance } from "./payApi";
import { payWithApp } from "./payWithApp";
import { pendingPayments } from "./pendingPayments";

vi.mock("./choosePayWay", () => ({ choosePayWay: vi.fn(async () => "available") }));
vi.mock("./payApi", () => ({
  payByBalance: vi.fn(),
  findUnsurePayment: vi.fn(),
  findLostPayments: vi.fn(() => []),
  endPaymentOrder: vi.fn(),
}));
vi.mock("./payWithApp", () => ({ payWithApp: vi.fn() }));
vi.mock("./lost/confirmRepeat", () => ({ confirmRepeat: vi.fn() }));
vi.mock("../../kit/dialogs/DialogLoadingController", () => ({
  DialogLoadingController: class {
    show() {}
    close() {}
  },
}));

await Config.init();

const envelope = { type: "chat-package", money: 600, params: { to: 7, confirm: 0 }, about: requestName`an envelope` } as const;

test("after a lost response the balance is loaded again, because a slow service may take the money later", async () => {
  vi.useFakeTimers();
  const sync = vi.spyOn(DataRepository, "sync").mockResolvedValue(undefined);
  const show = vi.spyOn(Toast, "show").mockReturnValue();
  const buy = () => pay({ ...envelope, way: "available", orChoose: true }, new AbortController().signal);
  vi.mocked(payByBalance).mockRejectedValueOnce(new XhrError("Timeout"));
  expect(await buy()).toBe(false);
  expect([show.mock.calls.length, sync.mock.calls]).toEqual([1, []]);
  await vi.advanceTimersByTimeAsync(5000);
  expect(sync.mock.calls).toEqual([["money"]]);
  expect(payByBalance).toHaveBeenCalledTimes(1);
});

test("a buyer who chooses the balance where it is not allowed reads why, and pays nothing", async () => {
  vi.mocked(payByBalance).mockClear();
  const show = vi.spyOn(Toast, "show").mockClear();
  const wish = { ...envelope, notFromBalance: "请充值后再来使用!" };
  expect(await pay(wish, new AbortController().signal)).toBe(false);
  expect([show.mock.calls, vi.mocked(payByBalance).mock.calls]).toEqual([[["请充值后再来使用!"]], []]);
});

test("a buyer who may have paid from his balance is asked before he pays the same with a payment app", async () => {
  const last = { wish: "", once: "a word", at: 0 };
  vi.mocked(findLostPayments).mockReturnValueOnce([last]);
  vi.mocked(confirmRepeat).mockResolvedValueOnce("done");
  const wish = { ...envelope, way: "ali" };
  expect(await pay(wish, new AbortController().signal)).toBe(true);
  expect(confirmRepeat).toHaveBeenCalledWith(last, expect.anything());
  expect(payWithApp).not.toHaveBeenCalled();
});

test.each([
  ["makes the app ask whether he wants another one", envelope.about, 1],
  ["completes an order", undefined, 0],
])("an earlier payment that arrives while the buyer chooses how to pay %s", async (_, about, questions) => {
  const purchase = { ...envelope, about };
  const ask = vi.spyOn(ConfirmDialog, "show").mockClear().mockResolvedValue(false);
  pendingPayments.keep(pendingPayments.wishOf(purchase), "5");
  vi.mocked(choosePayWay).mockImplementationOnce(async () => {
    pendingPayments.forget("5"); // the buyer has just read that it is paid
    return "available";
  });
  vi.mocked(endPaymentOrder).mockResolvedValueOnce("paid");
  vi.mocked(payByBalance).mockClear();
  expect(await pay(purchase, new AbortController().signal)).toBe(true);
  expect([ask.mock.calls.length, vi.mocked(payByBalance).mock.calls]).toEqual([questions, []]);
});

test("a buyer who leaves during a slow payment from the balance sees no message about it", async () => {
  const show = vi.spyOn(Toast, "show").mockClear();
  const life = new AbortController();
  vi.mocked(payByBalance).mockImplementationOnce(async () => {
    life.abort(); // the room closes, and the sheet with it
    return { isPaid: false, id: "5", isEarlier: false };
  });
  expect(await pay({ ...envelope, way: "available" }, life.signal)).toBe(false);
  expect(show).not.toHaveBeenCalled();
});
