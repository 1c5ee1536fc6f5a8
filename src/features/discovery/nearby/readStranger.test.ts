import { expect, test } from "vitest";
import { readStranger } from "./readStranger";

test.each([
  [{ _pid: 3 }, true],
  [{ _pid: "3", _isinterest: "0" }, true],
  [{ _pid: 3, _isinterest: 1 }, false],
  [{ _pid: 0 }, false],
])("whoever is sent with %j offers it: %s", (sent, isOffered) => {
  expect(readStranger({ uid: 5, ...sent })?.skill.isOffered).toBe(isOffered);
});

test.each([
  ["voice/a.opus:15", 15],
  ["voice/a.opus:0", 0],
  [":15", 0],
  ["voice/a.opus", 0],
  ["a:b:15", 0],
])("the clip %j has %i seconds", (_audio, seconds) => {
  const { audioUrl = "", duration } = readStranger({ uid: 5, _audio }) ?? {};
  expect([duration, audioUrl !== ""]).toEqual([seconds, seconds > 0]);
});

test("his place is how far away he is, else his city, and who has no number is nobody", () => {
  const whereabouts = (sent: object) => readStranger({ uid: 5, ...sent })?.whereabouts;
  expect(whereabouts({ online: 1, position: "1.2km", city: "上海" })).toBe("在线  1.2km");
  expect(whereabouts({ online_diff: "5分钟前", city: "上海" })).toBe("5分钟前  上海");
  expect(whereabouts({})).toBe("");
  expect(readStranger({ _nick: "阿柚" })).toBeUndefined();
});
