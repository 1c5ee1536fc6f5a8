/*
 * Checks how an entry about a person is read: the offered skill, the voice clip, the whereabouts
 * and the rejection without a uid.
 */
import { expect, test } from "vitest";
import { readStranger } from "./readStranger";

// A skill is offered if `_pid` is positive, also as text, and `_isinterest` is missing or 0.
test.each([
  [{ _pid: 3 }, true],
  [{ _pid: "3", _isinterest: "0" }, true],
  [{ _pid: 3, _isinterest: 1 }, false],
  [{ _pid: 0 }, false],
])("a stranger with %j offers a skill: %s", (sent, isOffered) => {
  expect(readStranger({ uid: 5, ...sent })?.skill.isOffered).toBe(isOffered);
});

// A clip needs a path, a single colon and a positive number of seconds. Otherwise the duration is
// 0 and `audioUrl` is empty.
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

test("a stranger's whereabouts are the distance or else the city, and an entry without a uid is left out", () => {
  const whereabouts = (sent: object) => readStranger({ uid: 5, ...sent })?.whereabouts;
  expect(whereabouts({ online: 1, position: "1.2km", city: "上海" })).toBe("在线  1.2km");
  expect(whereabouts({ online_diff: "5分钟前", city: "上海" })).toBe("5分钟前  上海");
  expect(whereabouts({})).toBe("");
  expect(readStranger({ _nick: "阿柚" })).toBeUndefined();
});
