import { expect, test, vi } from "vitest";
import { type Purchase, registerManager } from "../../../base/managers";
import { Toast } from "../../../kit/dialogs/Toast";
import type { Loaded } from "../../../kit/loading/Loaded";
import type { Mall } from "../vipApi";
import { TitlesModel } from "./TitlesModel";

test("a title that a lost answer has opened is the same wish when it stands there as a renewal, and is told of as opened", async () => {
  const offer = { id: 1, level: 1, name: "伯爵", months: 1, price: 308, isHeld: false };
  const mall = { value: { first: [offer], renewals: [] as object[] }, refresh: async () => {} };
  const pay = vi.fn(async (_: Purchase) => {
    mall.value = { first: [], renewals: [{ ...offer, id: 7, isHeld: true }] };
    return pay.mock.calls.length > 1;
  });
  registerManager("pay", { pay } as never);
  const show = vi.spyOn(Toast, "show").mockReturnValue();
  const titles = new TitlesModel(mall as unknown as Loaded<Mall>, new AbortController().signal);
  await titles.buy.run();
  await titles.buy.run();
  const [first, again] = pay.mock.calls.map(([{ about }]) => about);
  expect(again).toBe(first);
  expect(show.mock.calls).toEqual([["恭喜您成功开通爵位伯爵"]]);
});
