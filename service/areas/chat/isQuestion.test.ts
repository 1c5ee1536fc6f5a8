import { expect, test } from "vitest";
import { isQuestion } from "./isQuestion";

test.each([
  ["今年还是明年要孩子", true],
  ["学了半年还是锯木头", false],
  ["不知道该高兴还是该哭", false],
  ["这束花是谁送的", true],
  ["吵了一架 现在谁都不理谁", false],
  ["家里吃饭谁先放筷子谁洗碗", false],
  ["我猫怀孕了 孩子爹是谁不知道", false],
  ["侄子在婚礼上问 新娘怎么换人了", false],
  ["我女儿在动物园问猴子几年级", false],
  ["想问问怎么去火车站", true],
  ["给我妈办了张健身卡 她天天去洗澡", false],
])("%s: is that asked? %s", (line, isAsked) => {
  expect(isQuestion(line)).toBe(isAsked);
});
