import { expect, test } from "vitest";
import { parseYesOrNo } from "./parseYesOrNo";

test.each([
  ["yes", "1 来 再来一局 好的，继续 我还要玩 在呢 OK 冲冲冲 可以啊"],
  ["no", "不玩了 今天不想玩了 好累，不来了 先下了 太累了 困了，晚安大家 你们玩吧 不了，谢谢"],
  [undefined, "明天不想上班 你喜欢那朵玫瑰吗 等一下 好玩 你好 上海下雨了 不要走啊 在干嘛 你不玩了吗"],
])("answerIn returns %s", (answer, lines) => {
  expect(lines.split(" ").filter((line) => parseYesOrNo(line) !== answer)).toEqual([]);
});
