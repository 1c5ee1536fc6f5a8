/*
 * Runs purchases and restorations against a fake phone store, with the service's replies mocked
 * and the waiting products kept in the real `Config`. A test sets what the store returns and how
 * the service answers, then checks what was credited, what was finished and what still waits.
 * Several tests switch `Session.uid` to play two accounts on one phone. `Config` and the recorded
 * calls are shared, and emptied before each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Config, setting } from "../../../base/phone/Config";
import { XhrError } from "../../../base/requests/XhrError";
import { Session } from "../../../base/session/Session";
import { PlatformException, registerNative } from "../../../device/channel";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { appStorePaidAtKey } from "./appStorePaidAtKey";
import { buyInStore } from "./buyInStore";
import { initIAP, restoreIAPQuiet } from "./restorePurchases";
import { creditReceipt, creditWaitingReceipt, reportStoreFailure } from "./storeApi";

vi.mock("./storeApi", () => ({
  creditReceipt: vi.fn(),
  creditWaitingReceipt: vi.fn(),
  reportStoreFailure: vi.fn(async () => {}),
}));

await Config.init();
const store = {
  getProducts: () => ["coins"],
  shouldRestore: vi.fn(() => false),
  getReceiptData: vi.fn(() => "one other"),
  buyProductWithoutFinish: vi.fn(),
  finishTransactions: vi.fn(),
};
/**
 * Does nothing until the app listens to the store's events; from then on it sends them.
 */
let tell = (_: unknown) => {};
registerNative("phone.store", { methods: store, listen: (ears) => void (tell = ears) });
/**
 * The default is read at each call, so the key follows a mocked `Session.uid`.
 */
const product = (uid = Session.uid) => setting(`pay.iap.product:${uid}`, { of: "phone", secret: false });
const buy = (product = "coins") =>
  buyInStore(product, { setLabel() {}, close() {}, show() {} } as never, new AbortController().signal);

beforeEach(() => {
  // This clears the recorded calls but keeps the answers set with `mockResolvedValue` or
  // `mockReturnValue`, which last into later tests.
  vi.clearAllMocks();
  // A product or buyer left by one test would change which receipts the next one may send.
  for (const key of Config.keys) Config.delete(key);
});

test("a store that returns no receipt has sold nothing yet, and may do so later", async () => {
  // stored before the store opens its own sheet, because the page may close from then on
  store.buyProductWithoutFinish.mockImplementationOnce(() => void expect(Config.get(product())).toBe("coins"));
  expect(await buy()).toBe(false);
  expect(store.buyProductWithoutFinish).toHaveBeenCalled();
  expect(creditReceipt).not.toHaveBeenCalled();
  expect(Config.get(appStorePaidAtKey)).toBeUndefined();
  store.buyProductWithoutFinish.mockRejectedValueOnce(new PlatformException("E_USER_CANCELLED"));
  await expect(buy()).rejects.toThrow();
  // The second attempt makes the stored list "coins coins". Its cancellation removes one entry, so
  // the first purchase still waits.
  expect(Config.get(product())).toBe("coins");
});

test.each([
  ["E_NETWORK_ERROR", undefined],
  ["E_RECEIPT_FAILED", "coins"], // sold, although the receipt is missing
])("after the store's error %s the account still waits for %s", async (code, left) => {
  store.buyProductWithoutFinish.mockRejectedValueOnce(new PlatformException(code));
  await expect(buy()).rejects.toThrow();
  expect(Config.get(product())).toBe(left);
});

test("a purchase that a parent approves later is credited at the next start", async () => {
  await buy();
  vi.mocked(creditWaitingReceipt).mockResolvedValue({ text: "", isDone: true });
  store.shouldRestore.mockReturnValueOnce(true);
  await initIAP();
  // Both receipts, "one" and "other", have no stored buyer, and this account waits for a product,
  // so both are sent and finished.
  await vi.waitFor(() => expect(store.finishTransactions).toHaveBeenCalledTimes(2));
  expect([Config.get(product()), Config.get(appStorePaidAtKey)]).toEqual([undefined, undefined]);
});

test("a failure in the store is reported once, also after a second login", async () => {
  // The string only makes the loop run twice, as two logins would.
  for (const _ of "12") await initIAP();
  tell({ type: "TransactionFailed", data: { code: "2", message: "Declined" } });
  expect(reportStoreFailure).toHaveBeenCalledExactlyOnceWith({ code: "2", message: "Declined" });
});

test.each(["coins", "title"])(
  "a purchase that a parent approves later is credited to its buyer, also if he has had %s credited meanwhile",
  async (next) => {
    // Account 7 first leaves "coins" waiting, then buys `next` at once. Crediting that removes
    // only its own entry, so "coins" remains in either case.
    const account = vi.spyOn(Session, "uid", "get").mockReturnValue(7);
    await buy();
    store.buyProductWithoutFinish.mockReturnValueOnce("at once");
    expect(await buy(next)).toBe(true);
    vi.mocked(creditWaitingReceipt).mockResolvedValue({ text: "", isDone: true });
    store.getReceiptData.mockReturnValue("allowed");
    account.mockReturnValue(8);
    // Account 8 waits for nothing while account 7 does, so a receipt without a stored buyer is not
    // sent for account 8.
    expect(await restoreIAPQuiet()).toBe(false);
    expect(creditWaitingReceipt).not.toHaveBeenCalled();
    account.mockReturnValue(7);
    expect(await restoreIAPQuiet()).toBe(true);
    expect(creditWaitingReceipt).toHaveBeenCalledExactlyOnceWith("allowed");
    // Neither the phone nor the service tells the product of "allowed", so the one that has waited
    // longest is removed.
    expect(Config.get(product(7))).toBeUndefined();
    // Puts the usual receipts back, because this answer would otherwise last into the next tests.
    store.getReceiptData.mockReturnValue("one other");
    account.mockRestore();
  },
);

test("two accounts with waiting purchases on one phone each have their own credited", async () => {
  const account = vi.spyOn(Session, "uid", "get");
  const wait = async (uid: number, receipt: string) => {
    account.mockReturnValue(uid);
    // The product is sold but the credit request fails, so the receipt keeps its buyer and its
    // product waits.
    vi.mocked(creditReceipt).mockRejectedValueOnce(new XhrError("Conn"));
    store.buyProductWithoutFinish.mockReturnValueOnce(receipt);
    await expect(buy()).rejects.toThrow("延迟");
  };
  await wait(7, "one");
  await wait(8, "other");
  vi.mocked(creditWaitingReceipt).mockResolvedValue({ text: "", isDone: true });
  // Account 8 is still logged in after the second purchase, so its receipt comes first; the loop
  // then switches to account 7.
  for (const receipt of ["other", "one"]) {
    expect(await restoreIAPQuiet()).toBe(true);
    expect(creditWaitingReceipt).toHaveBeenLastCalledWith(receipt);
    account.mockReturnValue(7);
  }
  expect(creditWaitingReceipt).toHaveBeenCalledTimes(2);
  account.mockRestore();
});

test.each([["a receipt"], [{ transactionReceipt: "a receipt" }]])(
  "a sold product is credited, whether the store returns %j",
  async (item) => {
    store.buyProductWithoutFinish.mockReturnValueOnce(item);
    expect(await buy()).toBe(true);
    expect(creditReceipt).toHaveBeenCalledWith("a receipt");
    expect(store.finishTransactions).toHaveBeenCalledWith("a receipt");
    expect([Config.get(product()), Config.get(appStorePaidAtKey)]).toEqual([undefined, undefined]);
  },
);

// `last` is what the phone has stored. Products named by the service take precedence over it: in
// the last case the phone says "coins" and the service "title", so the request for "coins" is not
// fulfilled.
test.each([
  ["is the same product", { isDone: true }, true],
  ["is another product, as this phone has stored", { isDone: true }, false, "title"],
  ["is the same product, as the service says", { isDone: true, products: ["coins"] }, true],
  ["is another product", { isDone: true, products: ["title"] }, false],
])("an earlier purchase is credited before anything is sold, when it %s", async (_, restored, isPaid, last = "coins") => {
  await Config.set(product(), last);
  vi.spyOn(Toast, "show").mockReturnValue();
  store.shouldRestore.mockReturnValueOnce(true);
  vi.mocked(creditWaitingReceipt).mockResolvedValue({ text: "", ...restored });
  expect(await buy()).toBe(isPaid);
  expect(store.buyProductWithoutFinish).not.toHaveBeenCalled();
});

test("a store that offers a finished receipt for ever sells again", async () => {
  vi.mocked(creditWaitingReceipt).mockResolvedValue({ text: "", isDone: true });
  store.shouldRestore.mockReturnValueOnce(true).mockReturnValueOnce(true);
  store.buyProductWithoutFinish.mockReturnValueOnce("his");
  // A finished receipt keeps an empty buyer, which matches no numbered account. The second
  // purchase therefore passes over the old receipts and reaches the sale.
  expect([await buy(), await buy()]).toEqual([false, true]);
});

// The numbers are the receipts sent and the questions asked. With account 9 waiting, neither
// receipt is sent; with nobody waiting, both are sent, but there is no earlier purchase to ask
// about.
test.each([
  ["another account's", 9, 0, 0],
  ["perhaps this buyer's", Session.uid, 2, 1],
  ["that of an unknown buyer", undefined, 2, 0],
])("a purchase that waits in the store does not prevent another one when it is %s", async (_, uid, sent, questions) => {
  if (uid !== undefined) await Config.set(product(uid), "coins");
  const ask = vi.spyOn(ConfirmDialog, "show").mockResolvedValue(true as never);
  ask.mockClear();
  store.shouldRestore.mockReturnValueOnce(true);
  vi.mocked(creditWaitingReceipt).mockResolvedValue({ text: "", isDone: false });
  store.buyProductWithoutFinish.mockReturnValueOnce("his");
  expect(await buy()).toBe(true);
  expect([vi.mocked(creditWaitingReceipt).mock.calls.length, ask.mock.calls.length]).toEqual([sent, questions]);
  // The receipts that were not credited must stay unfinished, so that they can be sent again
  // later.
  expect(store.finishTransactions.mock.calls).toEqual([["his"]]);
});

test("while one account's purchase is credited, the next account on this phone is not told that its own was", async () => {
  const account = vi.spyOn(Session, "uid", "get").mockReturnValue(7);
  let credit = () => {};
  vi.mocked(creditWaitingReceipt).mockReturnValueOnce(new Promise((done) => (credit = () => done({ isDone: true, text: "" }))));
  const restored = restoreIAPQuiet();
  // The first restoration has read its receipts by now, which leaves the empty answer below to
  // account 8.
  await vi.waitFor(() => expect(creditWaitingReceipt).toHaveBeenCalled());
  account.mockReturnValue(8);
  store.getReceiptData.mockReturnValueOnce("");
  const next = restoreIAPQuiet();
  credit();
  // The second call overlaps the first, but must not take over its result.
  expect([await restored, await next]).toEqual([true, false]);
  account.mockRestore();
});
