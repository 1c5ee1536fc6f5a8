/*
 * Runs `payWithApp` until it rejects for a buyer who gives up, and checks which of two texts he
 * reads. The token, the statement, the payment app and the closing of the order are mocked, while
 * `visit`, `settle`, `giveUp` and the polling run for real. Each row of the table sets what the
 * mocks answer. A row with an id is decided by `endPaymentOrder`, one with an empty id by
 * `findStatementLine`.
 */
import { expect, test, vi } from "vitest";
import type { Serial } from "../../../wire/requestSchema";
import { requestName } from "../../base/requests/requestName";
import { XhrError } from "../../base/requests/XhrError";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { findStatementLine } from "./lost/spentApi";
import { openPaymentApp, PaymentPageError } from "./openPaymentApp";
import { endPaymentOrder, requestPaymentToken } from "./payApi";
import { payWithApp } from "./payWithApp";

vi.mock("../../link/PayWebview", () => ({ PayWebview: { close: async () => {} } }));
vi.mock("./lost/spentApi", () => ({ findStatementLine: vi.fn() }));
vi.mock("./payApi", () => ({
  requestPaymentToken: vi.fn(),
  askIfPaid: async () => false,
  endPaymentOrder: vi.fn(),
  isPaymentOver: () => false,
}));
vi.mock("./openPaymentApp", () => ({ openPaymentApp: vi.fn(), PaymentPageError: class extends Error {} }));

const [cancelled, late] = ["支付已取消", "支付可能会有延迟，请稍等..."];
const unlisted = () => Promise.resolve(undefined);
const lost = () => Promise.reject(new XhrError("Conn"));
/**
 * `isUnsure` becomes "perhaps" in `payWithApp`, which makes `isOurs` ask the user.
 */
const another = () => Promise.resolve({ isUnsure: true } as never);

// Only a certain `false` from `giveUp` reads as cancelled. With id "5" and "open", an opened app
// gives `undefined`, hence the text about a delay; if no app opened, `isShown` is false and the
// result is `false`. Rows with an empty id never reach `end`.
test.each<[string, Serial, typeof unlisted | typeof lost | typeof another, "closed" | "open", boolean, string]>([
  ["the service closes the order", "5", unlisted, "closed", true, cancelled],
  ["the service cannot close the order", "5", unlisted, "open", true, late],
  ["the service cannot close the order, but no payment app has opened", "5", unlisted, "open", false, cancelled],
  ["the statement does not list it yet", "", unlisted, "open", true, late],
  ["the statement cannot be loaded", "", lost, "open", true, late],
  ["the statement lists only another payment of that sum", "", another, "open", true, late],
])("a buyer who gives up reads whether the payment is cancelled or may be late: %s", async (_, id, look, end, opens, text) => {
  vi.useFakeTimers();
  // This one answer serves two questions: `askWhatNow` takes it as "give up", and `isOurs` as
  // "another payment".
  vi.spyOn(ConfirmDialog, "show").mockResolvedValue(false);
  vi.mocked(findStatementLine).mockImplementation(look);
  vi.mocked(requestPaymentToken).mockResolvedValue({ token: "a token", id });
  vi.mocked(endPaymentOrder).mockResolvedValue(end);
  vi.mocked(openPaymentApp).mockImplementation(async ({ onOpened }) => {
    if (!opens) throw new PaymentPageError();
    onOpened();
  });
  const loading = { show() {}, setLabel() {}, close() {} } as never;
  const purchase = { type: "recharge", money: 5000, params: { type: "recharge" }, about: requestName`coins` } as const;
  const paid = payWithApp("ali", purchase, [], loading, new AbortController().signal).catch((error) => error.message);
  // Covers the three checks of `pollPaymentStatus`, which pause for 2 seconds each, 6 in all.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await paid).toBe(text);
});
