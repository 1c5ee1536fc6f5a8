import { expect, test } from "vitest";
import { splitRoomName } from "./splitRoomName";

test.each([
  ["九人标准局｜新手友好", "九人标准局｜/新手友好", 6],
  ["六个人，一条江，七下钟", "六个人，/一条江，七下钟", 7],
  ["巅峰赛 来个稳的打野", "巅峰赛 /来个稳的打野", 6],
  ["跳机场！刚枪小队", "跳机场！/刚枪小队", 4],
  ["星耀晋级赛 Go go", "星耀晋级赛 /Go go", 5],
  ["今晚不吃鸡不睡觉", "/今晚不吃鸡不睡觉", 8],
  ["", "/", 0],
])("the room name %s is split as %s", (name, lines, width) => {
  const { halves, ...rest } = splitRoomName(name);
  expect([halves.join("/"), rest.width]).toEqual([lines, width]);
});
