/*
 * Checks that `checkPayments` stops once another user has come. The stubbed `isPaid` changes the
 * uid from 5 to 6 while order 1 is being asked about, so order 2 must not be asked about.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { checkPayments } from "./checkPayments";
import { openOrders } from "./openOrders";
import { isPaid } from "./payApi";

vi.mock("./payApi", () => ({ isPaid: vi.fn() }));
await Config.init();

test("whoever comes next on a phone hears nothing of the payments before him", async () => {
  Config.set("uid", "5");
  for (const id of ["1", "2"] as const) openOrders.keep(`wish ${id}`, id);
  vi.mocked(isPaid).mockImplementation(async () => {
    Config.set("uid", "6");
    return false;
  });
  await checkPayments();
  expect(vi.mocked(isPaid).mock.calls).toEqual([["1"]]);
});
