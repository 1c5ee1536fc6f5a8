/*
 * Plays through a purchase whose first payment reports failure although the title was opened,
 * using a fake mall and a fake payment.
 */
import { observable, runInAction } from "mobx";
import { expect, test, vi } from "vitest";
import { type Purchase, registerManager } from "../../../base/managers";
import { Config } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { Toast } from "../../../kit/dialogs/Toast";
import type { Query } from "../../../kit/loading/Query";
import type { Mall } from "../vipApi";
import { TitlesModel } from "./TitlesModel";

test("a title that was opened although the response got lost belongs to the same purchase as its renewal, and is announced as opened", async () => {
  await Config.init();
  Util.isVerify = false;
  const held = { id: 101, level: 1, name: "子爵", months: 1, price: 128, isHeld: true };
  const offer = { id: 2, level: 2, name: "伯爵", months: 1, price: 328, isHeld: false };
  const dearer = { id: 3, level: 3, name: "公爵", months: 1, price: 888, isHeld: false };
  const mall = observable({ value: { first: [offer, dearer], renewals: [held] }, refresh: async () => {} });
  // The current call is already counted, so the first payment gives false and the second true.
  const pay = vi.fn(async (_: Extract<Purchase, { type: "title" }>) => pay.mock.calls.length > 1);
  registerManager("pay", { pay } as never);
  const show = vi.spyOn(Toast, "show").mockReturnValue();
  const titles = new TitlesModel(mall as unknown as Query<Mall>, new AbortController().signal);
  // The model starts with renewals, and one exists here, so the mode must be switched.
  titles.turn("first");
  await titles.buy.run();
  // comes after the refresh, which the changed balance has ended
  runInAction(() => Object.assign(mall, { value: { first: [dearer], renewals: [held, { ...offer, id: 201, isHeld: true }] } }));
  // No new choice is needed: the changed mall made the model select renewal 201, as offer 2 had
  // disappeared.
  await titles.buy.run();
  const wishes = pay.mock.calls.map(([{ about, params }]) => [about, params.level]);
  // Both attempts must carry the same name and level. The one toast speaks of opening, because the
  // model remembered the mode of the first attempt.
  expect(wishes).toEqual([["title 2", 2], ["title 2", 2]]); // biome-ignore format: a row each
  expect(show.mock.calls).toEqual([["恭喜您成功开通爵位伯爵"]]);
});
