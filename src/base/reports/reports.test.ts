/*
 * Sends reports through a fake fetch and checks their queries and how often they are sent. Queued
 * answers are used up in order, and a plain success follows once none are left. Stored settings
 * are set up once for all tests, so what one test leaves there can affect the next.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Config } from "../phone/Config";
import { Constant } from "../phone/Constant";
import { Session } from "../session/Session";
import { reportEvent, reportStatistics, reportVersion } from "./reports";

const answers: object[] = [];
const asked = vi.fn(async (_: string) => Response.json(answers.shift() ?? { success: true }));
const lastQuery = () => [...new URL(asked.mock.lastCall?.[0] ?? "").searchParams];

beforeAll(async () => {
  vi.stubGlobal("fetch", asked);
  vi.stubGlobal("screen", { width: 360, height: 780 });
  vi.stubGlobal("devicePixelRatio", 3);
  await Config.init();
});
// Without `void` the hook would return the mock, and vitest would call that function as a cleanup.
beforeEach(() => void asked.mockClear());

test("log entries are numbered within one installation, and no value breaks out of its field", async () => {
  // Unescaped, this name would add a second `tp` and cut off the query at the hash sign.
  Constant.packageName = "a&tp=b#c%";
  await reportEvent("click", { tm: 5, uids: "7,9" });
  const first = Object.fromEntries(lastQuery());
  // The names are compared as a list, since an object would hide a field sent twice.
  expect(
    lastQuery()
      .map(([name]) => name)
      .join(" "),
  ).toBe("ct sid son mt sys syv mac ch ver jv uid tm tp net idfa pname prdtype uids");
  expect(first).toMatchObject({ son: "1", tm: "5", tp: "click", pname: "a&tp=b#c%", uids: "7,9" });
  await reportEvent("index");
  expect(Object.fromEntries(lastQuery())).toMatchObject({ sid: first.sid, son: "2" });
});

test("the steps of an installation are reported until the service has counted it", async () => {
  // "0" means not counted yet, so the second call asks again; after the 1 the third sends nothing.
  answers.push({ success: true, data: "0" }, { success: true, data: 1 });
  for (const _ of [1, 2, 3]) expect(await reportStatistics("boot.into")).toBe(true);
  expect(asked).toHaveBeenCalledTimes(2);
});

test("a version is reported once for each day and user, and again after a refusal", async () => {
  vi.useFakeTimers({ toFake: ["Date"] }); // or else the test would fail at midnight
  answers.push({ success: false, msg: "稍后" });
  expect(await reportVersion()).toBe(false);
  expect([await reportVersion(), await reportVersion()]).toEqual([true, true]);
  expect(asked).toHaveBeenCalledTimes(2);
  // The size is in device pixels: 360 * 3 = 1080 and 780 * 3 = 2340.
  expect(Object.fromEntries(lastQuery())).toMatchObject({ size: "1080.0*2340.0", pr: "3.0", root: "0", simulator: "0" });
  await Session.setValue("uid", "7");
  await reportVersion();
  expect(asked).toHaveBeenCalledTimes(3);
  vi.useRealTimers();
});
