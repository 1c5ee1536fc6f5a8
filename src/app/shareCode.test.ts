/*
 * Checks which texts hold a code for a room: a broken number gives 0, other texts give undefined.
 */
import { expect, test } from "vitest";
import { roomInText } from "./shareCode";

test.each([
  ["来玩 ￥/room/1234￥ 快点", 1234],
  ["￥100 和 ￥/room/7￥", 7],
  ["￥/room/abc￥", 0],
  ["￥invitecode/12￥", undefined],
  ["午饭￥25，晚饭￥40", undefined],
  ["/room/1234", undefined],
])("the share code in %s leads to the room %s", (text, rid) => {
  expect(roomInText(text)).toBe(rid);
});
