import { expect, test, vi } from "vitest";
import { requestName } from "../../base/requests/requestName";
import { XhrError } from "../../base/requests/XhrError";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { findStatementLine } from "./lost/spentApi";
import { payOutside } from "./payOutside";

vi.mock("../../link/PayWebview", () => ({ PayWebview: { close: async () => {} } }));
vi.mock("./lost/spentApi", () => ({ findStatementLine: vi.fn() }));
vi.mock("./payApi", () => ({ askToken: async () => ({ token: "a token", id: "" }), isPaymentOver: () => false }));
vi.mock("./visitPayApp", () => ({ visitPayApp: async () => {}, NotOpened: class {} }));

test.each([
  ["does not list it", () => Promise.resolve(undefined), "支付已取消"],
  ["cannot be loaded", () => Promise.reject(new XhrError("Conn")), "支付可能会有延迟，请稍等..."],
])("a buyer who gives up reads whether the payment is cancelled or may be late, when the statement %s", async (_, look, text) => {
  vi.useFakeTimers();
  vi.spyOn(ConfirmDialog, "show").mockResolvedValue(false);
  vi.mocked(findStatementLine).mockImplementation(look);
  const loading = { show() {}, setLabel() {}, close() {} } as never;
  const purchase = { type: "recharge", money: 5000, about: requestName`coins` };
  const paid = payOutside("ali", purchase, [], loading, new AbortController().signal).catch((error) => error.message);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await paid).toBe(text);
});
