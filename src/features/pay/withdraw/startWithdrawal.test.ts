/*
 * Checks both routes of a withdrawal with the dialogs mocked. Handing income over must send its
 * request from the dialog's `work` callback, and the bank route must reach the service's page
 * without loading anything when the session already holds enough.
 */
import { expect, test, vi } from "vitest";
import { getManager } from "../../../base/managers";
import { Config } from "../../../base/phone/Config";
import { DataRepository } from "../../../base/session/DataRepository";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { UrlLauncher } from "../../../link/UrlLauncher";
import { startWithdrawal } from "./startWithdrawal";
import { handOverIncome } from "./withdrawApi";

vi.mock("../../../base/managers", () => ({ getManager: vi.fn() }));
vi.mock("./withdrawApi", () => ({ handOverIncome: vi.fn() }));

test("the dialog about handing income over stays open until the service responds", async () => {
  vi.mocked(getManager).mockReturnValue({ isJuvenilesModeActive: () => false } as never);
  vi.spyOn(RadioBottomSheet, "show").mockResolvedValue({ key: "parent" } as never);
  // The answer is false, so no toast about success follows and the test sees just the request.
  const question = vi.spyOn(ConfirmDialog, "show").mockResolvedValue(false);
  await startWithdrawal("cash", { parent: { uid: 7, name: "阿柚" }, url: "" } as never);
  expect(handOverIncome).not.toHaveBeenCalled();
  await question.mock.calls[0]?.[0].work?.();
  expect(handOverIncome).toHaveBeenCalledWith("cash");
});

test("a service's own page for withdrawals opens directly from the tap, because a request before it makes some browsers block it", async () => {
  await Config.init();
  // These values meet each condition in `needs`, and 10,000 cents is exactly `minPayoutCents`,
  // which still counts as enough. If one of them were lower, `toBank` would load data first and
  // the last expectation would fail.
  await Session.setValues({
    uid: 7,
    token: "7",
    _idcard: 3,
    _mobile: 1,
    _bankcard: 3,
    _alipay: 1,
    _money: { money_cash: 10_000 },
  });
  vi.mocked(getManager).mockReturnValue({ isJuvenilesModeActive: () => false } as never);
  vi.spyOn(RadioBottomSheet, "show").mockResolvedValue({ key: "bank" } as never);
  const [load, launch] = [vi.spyOn(DataRepository, "load"), vi.spyOn(UrlLauncher, "launch").mockResolvedValue(undefined)];
  const url = "https://example.org/cash";
  // With `uid` 0 the sheet gets no parent entry. The mocked sheet answers "bank" in either case.
  await startWithdrawal("cash", { parent: { uid: 0, name: "" }, url });
  expect(launch).toHaveBeenCalledExactlyOnceWith(url);
  expect(load).not.toHaveBeenCalled();
});
