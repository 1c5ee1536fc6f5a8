import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { requestJournal } from "../../base/requests/requestJournal";
import { requestName } from "../../base/requests/requestName";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { announceAbandonedPayment } from "./announceAbandonedPayment";
import { announceEarlierPayments } from "./announceEarlierPayments";
import { findStatementLine } from "./lost/spentApi";
import { pendingPayments } from "./pendingPayments";

vi.mock("./announceEarlierPayments", () => ({ announceEarlierPayments: vi.fn() }));
vi.mock("./lost/spentApi", () => ({ findStatementLine: vi.fn() }));

test("a user whose page closed during a payment is told once that it was paid, and other accounts are not", async () => {
  await Config.init();
  const account = vi.spyOn(Session, "uid", "get").mockReturnValue(7);
  vi.useFakeTimers();
  vi.mocked(findStatementLine).mockResolvedValue({ ops: ["consume"], title: "奶茶", cents: 600, dateline: 1, isUnsure: false });
  const show = vi.spyOn(Toast, "show").mockReturnValue();
  const purchase = { type: "recharge", money: 600, params: { type: "recharge" }, about: requestName`coins` } as const;
  requestJournal.lose(requestJournal.begin(pendingPayments.wishOf(purchase), 7));
  const look = async (uid: number) => {
    const told = announceAbandonedPayment(purchase);
    account.mockReturnValue(uid);
    await vi.advanceTimersByTimeAsync(10_000);
    await told;
    return [vi.mocked(announceEarlierPayments).mock.calls.length, show.mock.calls.length];
  };
  expect(await look(8)).toEqual([0, 0]);
  account.mockReturnValue(7);
  expect([await look(7), await look(7)]).toEqual([[1, 1], [2, 1]]); // biome-ignore format: a pair each
});
