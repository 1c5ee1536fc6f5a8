import { expect, test } from "vitest";
import { readBagItem } from "../../../kit/bag/BagItem";
import { VipBagModel } from "./VipBagModel";

const item = (id: number, cid: number) => readBagItem({ id, cid, type: "header" });

test("the chosen thing stays chosen after its first use, and the first thing is chosen once it is gone", () => {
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
  for (const [bag, id] of after) {
    mall.value = { bag: bag.map(([id = 0, cid = 0]) => item(id, cid)) };
    expect(chosen()).toBe(id);
  }
  model.choose(item(61, 61));
  model.isUnsure = true;
  mall.value = { bag: [item(62, 62)] };
  expect(chosen()).toBeUndefined();
});
