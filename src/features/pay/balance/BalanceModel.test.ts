/*
 * Runs the balance model against a stubbed `fetch`. An error reply must leave the sums in
 * `Session` as they were, whether still unknown or already loaded, while a good reply replaces
 * them.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { BalanceModel } from "./BalanceModel";

vi.mock("../../../base/reports/reports", () => ({ reportStatistics() {} }));

test("a busy gateway neither empties the wallet nor shows unknown sums as 0", async () => {
  await Config.init();
  await Session.setValues({ uid: 7, token: "7" });
  const answer = vi.spyOn(globalThis, "fetch").mockImplementation(async () => Response.json({ code: 50012 }));
  const model = new BalanceModel({ life: new AbortController().signal, stack: {} } as never);
  // The constructor starts a refresh without awaiting it, so the test awaits one of its own before
  // it looks at the sums.
  await model.refresh();
  expect([model.general, model.cash]).toEqual([undefined, undefined]);
  await Session.setValues({ _money: { money: 1250 } });
  await model.refresh();
  expect(model.general).toBe(1250);

  answer.mockImplementation(async () => Response.json({ money: "300", money_order: 20 }));
  await model.refresh();
  expect([model.general, model.forOrders]).toEqual([300, 20]);
});
