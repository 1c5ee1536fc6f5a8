import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { announceEarlierPayments } from "./announceEarlierPayments";
import { askIfPaid } from "./payApi";
import { pendingPayments } from "./pendingPayments";

vi.mock("./payApi", () => ({ askIfPaid: vi.fn() }));
await Config.init();

test("the next account on a phone hears nothing about the payments of the last one", async () => {
  Config.set("uid", "5");
  for (const id of ["1", "2"] as const) pendingPayments.keep(`wish ${id}`, id);
  vi.mocked(askIfPaid).mockImplementation(async () => {
    Config.set("uid", "6");
    return false;
  });
  await announceEarlierPayments();
  expect(vi.mocked(askIfPaid).mock.calls).toEqual([["1"]]);
});
