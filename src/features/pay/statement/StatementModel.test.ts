/*
 * Checks that a list keeps all fifty records and stops after one request when the reply has no
 * `more` field.
 */
import { when } from "mobx";
import { expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { StatementModel } from "./StatementModel";

vi.mock("../../../base/managers", () => ({ getManager: () => ({ canRestoreIAP: async () => false }) }));

test("a list of a service without pages is requested once, and its records may share an id", async () => {
  await Config.init();
  // The ids run 1, 1, 2, 2 up to 25, 25, so a list keyed by id alone would confuse two records of
  // a pair.
  const data = Array.from({ length: 50 }, (_, time) => ({ id: 1 + (time >> 1), dateline: time, money: 100 }));
  const send = vi.spyOn(globalThis, "fetch").mockImplementation(async () => Response.json({ success: true, data }));
  const model = new StatementModel({ life: new AbortController().signal, stack: {} } as never);
  const list = model.bills("all");
  await when(() => list.rows.length > 0);
  expect([list.rows.length, list.end, send.mock.calls.length]).toEqual([50, "last", 1]);
});
