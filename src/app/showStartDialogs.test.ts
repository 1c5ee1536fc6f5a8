/*
 * Checks when the dialogs for rating an order and for a second phone number appear at the start,
 * and when they stay away. The requests are mocked, while the stored flags are real and last from
 * one test to the next. For this reason the last test uses an account and an order that did not
 * occur before.
 */
import { expect, test, vi } from "vitest";
import { registerManager } from "../base/managers";
import { Config } from "../base/phone/Config";
import { ask } from "../base/requests/ask";
import { Session } from "../base/session/Session";
import { registerScreen } from "../toolkit/PageStack";
import { stack } from "../toolkit/stack";
import { loadAccountAtStart } from "./loadAccountAtStart";
import { offerEvaluation, offerSafeMobile } from "./showStartDialogs";

vi.mock("../base/requests/ask", () => ({ ask: vi.fn() }));
vi.mock("./loadAccountAtStart", () => ({ loadAccountAtStart: vi.fn() }));
await Config.init();
// Both offers return at once unless somebody is logged in.
await Session.setValues({ uid: 5, token: "t" });

test("a finished order is offered for rating once, the companion's own before the buyer's", async () => {
  const openEvaluate = vi.fn();
  registerManager("order", { openEvaluate });
  // Four starts in a row. The first has nothing to rate, the second offers 35, the third skips it
  // as already offered, and the fourth prefers 36 to 35.
  for (const waiting of [
    { god: 0, user: 0 },
    { god: 0, user: 35 },
    { god: 0, user: 35 },
    { god: 36, user: 35 },
  ]) {
    vi.mocked(ask).mockResolvedValueOnce(waiting as never);
    await offerEvaluation();
  }
  expect(openEvaluate.mock.calls).toEqual([["35"], ["36"]]);
});

test("each account without a second phone number is asked for one once per device", async () => {
  const openBindSafeMobileDialog = vi.fn();
  registerManager("settings", { openBindSafeMobileDialog });
  const shown = [];
  // Account 5 is asked at its first start only. Account 6 is not asked while it has a second
  // number, and that start stores no flag, so it is asked once the number is gone. Without an
  // account nothing happens.
  for (const account of [{ uid: 5 }, { uid: 5 }, { uid: 6, _safemobile: "13900000000" }, { uid: 6 }, undefined]) {
    vi.mocked(loadAccountAtStart).mockResolvedValueOnce(account);
    await offerSafeMobile();
    shown.push(openBindSafeMobileDialog.mock.calls.length);
  }
  expect(shown).toEqual([1, 1, 1, 2, 2]);
});

test("a user who opens a page before the response arrives is asked at the next start", async () => {
  const [openBindSafeMobileDialog, openEvaluate] = [vi.fn(), vi.fn()];
  registerManager("settings", { openBindSafeMobileDialog });
  registerManager("order", { openEvaluate });
  registerScreen("/banner", async () => ({ open() {}, View: () => null }));
  const shown = [];
  for (const isBusy of [true, false]) {
    // Opens the page while the request runs, which is after the offer has begun to watch whether
    // the user stays.
    const answer = (value: object) => async () => {
      if (isBusy) stack.push("/banner", {});
      return value as never;
    };
    vi.mocked(loadAccountAtStart).mockImplementationOnce(answer({ uid: 8 }));
    await offerSafeMobile();
    vi.mocked(ask).mockImplementationOnce(answer({ god: 40 }));
    await offerEvaluation();
    shown.push([openBindSafeMobileDialog.mock.calls.length, openEvaluate.mock.calls.length]);
  }
  // The interrupted round shows nothing and also stores no flag, or else the second round could
  // not ask.
  expect(shown).toEqual([
    [0, 0],
    [1, 1],
  ]);
});
