/*
 * Checks which clause of a story is given back to its teller, with `我` turned into `你`, or that
 * none is.
 */
import { expect, test } from "vitest";
import { pointOf } from "./pointOf";

test.each([
  ["我刚把头发染成蓝的 枕头也蓝了", "枕头也蓝了"],
  ["改了一晚上，结果是少了个逗号，我服了", "少了个逗号"],
  ["我昨天在公园被鹅追了", "被鹅追了"],
  ["我妈把我游戏机送给表弟了", "把你游戏机送给表弟了"],
  ["我养的仙人掌死了", "你养的仙人掌死了"],
  ["考研差0.5分", "考研差0.5分"],
  ["笑死我了", undefined],
  ["你猜怎么着", undefined],
  ["", undefined],
])("%s comes to %s", (story, point) => {
  expect(pointOf(story)).toBe(point);
});
