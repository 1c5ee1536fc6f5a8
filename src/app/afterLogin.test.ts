/*
 * Sends a login event as on an iPhone and follows one waiting receipt from a fake native store
 * through the mocked crediting to its end in the store.
 */
import { expect, test, vi } from "vitest";
import { eventCenter } from "../base/events";
import { Config } from "../base/phone/Config";
import { registerNative } from "../device/channel";
import "../features/pay/register";
import { creditWaitingReceipt } from "../features/pay/store/storeApi";
import "./afterLogin";

// The login listener calls initIAP on ios alone; everything else in this module stays real.
vi.mock("../base/phone/platform", async (actual) => ({ ...(await actual<object>()), platform: "ios" }));
vi.mock("../base/session/DataRepository", () => ({ DataRepository: { sync() {} } }));
vi.mock("../base/reports/reports", () => ({ reportVersion() {} }));
vi.mock("../features/pay/store/storeApi", () => ({ creditWaitingReceipt: vi.fn(async () => ({ isDone: true, text: "" })) }));

test("a purchase that a parent approved while the buyer was logged out is credited at his next login", async () => {
  await Config.init();
  const finishTransactions = vi.fn();
  const methods = { shouldRestore: () => true, getReceiptData: () => "allowed", finishTransactions };
  registerNative("phone.store", { methods, listen() {} });
  eventCenter.emit("event.login", { origin: 0, now: 7 });
  // The listener does not wait for initIAP, so the event returns before the receipt is handled and
  // the test has to poll.
  await vi.waitFor(() => expect(finishTransactions).toHaveBeenCalledWith("allowed"));
  // The same login also runs checkPayments, yet the receipt may be credited just once.
  expect(creditWaitingReceipt).toHaveBeenCalledExactlyOnceWith("allowed");
});
