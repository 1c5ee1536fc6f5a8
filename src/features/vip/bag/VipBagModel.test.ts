/*
 * Tests which thing `VipBagModel` takes as chosen when the bag is replaced, and that a box without
 * a known grade is not opened.
 */
import { expect, test, vi } from "vitest";
import { readBagItem } from "../../../kit/bag/BagItem";
import { Toast } from "../../../kit/dialogs/Toast";
import { stack } from "../../../toolkit/stack";
import { VipBagModel } from "./VipBagModel";

const item = (id: number, cid: number) => readBagItem({ id, cid, type: "header" });

test("the chosen thing stays chosen after its first use, and the first thing is chosen once it is gone", () => {
  // A plain object will do for the query: read outside a reaction, a MobX getter is computed anew
  // each time, so it sees each replaced bag.
  const mall = { value: { bag: [item(61, 61), item(62, 62)] } };
  const model = new VipBagModel(mall as never, {} as never, () => {});
  const chosen = () => model.item?.id;
  expect(chosen()).toBe("61");
  model.choose(item(62, 62));
  const after: [bag: number[][], id: string][] = [
    [
      [
        [61, 61],
        [62, 62],
      ],
      "62",
    ],
    [
      [
        [61, 61],
        [10_062, 62],
      ],
      "10062",
    ],
    [[[61, 61]], "61"],
  ];
  // The tap on 62 holds for all three bags. The first finds it by `id`, the second by `cid` 62
  // under its new id, and the third finds neither and falls back to 61.
  for (const [bag, id] of after) {
    mall.value = { bag: bag.map(([id = 0, cid = 0]) => item(id, cid)) };
    expect(chosen()).toBe(id);
  }
  model.choose(item(61, 61));
  // Set by hand, as the model does before it sends a use. Thing 61 is gone, and 62 must not take
  // its place.
  model.isUnsure = true;
  mall.value = { bag: [item(62, 62)] };
  expect(chosen()).toBeUndefined();
});

test("a box of a kind that only later versions know stays closed, and its user is told", () => {
  const [push, show] = [vi.spyOn(stack, "push"), vi.spyOn(Toast, "show").mockReturnValue()];
  new VipBagModel({} as never, {} as never, () => {}).choose(readBagItem({ id: 9, cid: 8, type: "box" }));
  // No wait is needed, because `choose` reaches the toast before anything is awaited.
  expect([push.mock.calls, show.mock.calls]).toEqual([[], [["暂时无法开箱子"]]]);
});
