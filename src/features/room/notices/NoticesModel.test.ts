/*
 * Checks the queue of NoticesModel on fake timers: the order of notices, what happens when too
 * many wait, the stages of a movement, the cases in which a notice is missed, and what a tap
 * opens. Tests build a model with open, send pushes through tell, move the clock forward and then
 * read what the model shows. The app state and the mocked stack are shared by the tests, so a
 * change to either has to be set back.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Events, eventCenter } from "../../../base/events";
import { registerManager } from "../../../base/managers";
import { Util } from "../../../base/phone/Util";
import { appNavigatorObserver } from "../../../base/reports/appNavigatorObserver";
import { stack } from "../../../toolkit/stack";
import type { RoomEvents } from "../session/events";
import type { RoomGame } from "../session/games";
import { NoticesModel } from "./NoticesModel";

// Vitest hoists this above the imports, so NoticesModel gets the same plain object. Without a page
// in it, isCovered is false.
vi.mock("../../../toolkit/stack", () => ({ stack: {} }));
const names = { box: "box", package: "emperor", piece: "piece" } as const;

// The first test ends with the app "paused", which would make the later ones miss their notices.
beforeEach(() => {
  vi.useFakeTimers();
  Util.appState = "resumed";
});

/**
 * Pushes carry only the fields a test needs. The default rid of 0 opens no room.
 */
function open(life = new AbortController(), game?: RoomGame) {
  const events = new Events<RoomEvents>();
  const model = new NoticesModel({ rid: 7, events, game }, life.signal);
  const tell = (type: keyof typeof names, uname: string, rid = 0) =>
    events.emit(`Action.room.${names[type]}.notice`, { type, uname, rid } as never);
  return { model, tell, now: () => model.shown?.notice.from.name };
}

test("notices come one after the other, each once, and a user who is away misses them", async () => {
  const { tell, now } = open();
  tell("box", "甲");
  tell("package", "乙");
  tell("piece", "丙");
  // The first three have passed the check on arrival by now, since the handler makes it before its
  // first await. Only the fourth is missed.
  Util.appState = "paused";
  tell("box", "丁");
  const seen: (string | undefined)[] = [];
  for (let second = 0; second < 40; second++) {
    // Adds a name only when it changes, so a notice shown twice with a gap between would appear
    // twice in the list.
    if (seen.at(-1) !== now()) seen.push(now());
    await vi.advanceTimersByTimeAsync(1000);
  }
  expect(seen.filter(Boolean)).toEqual(["甲", "乙", "丙"]);
  expect(now()).toBeUndefined();
});

test("the oldest notices are dropped when there are too many", async () => {
  const { tell, now } = open();
  for (let count = 0; count < 50; count++) tell("box", `${count}`);
  const seen = new Set<string | undefined>();
  for (let second = 0; second < 60; second++) {
    await vi.advanceTimersByTimeAsync(1000);
    seen.add(now());
  }
  // All 50 are counted before the first gets its slot. "45" is number 46, and 50 - 46 = 4 is below
  // maxWaiting; "44" is number 45, and 50 - 45 = 5 drops it.
  expect([...seen].filter(Boolean)).toEqual(["45", "46", "47", "48", "49"]);
});

test("a notice comes in, stays to be read and tapped, and leaves", async () => {
  const { model, tell } = open();
  tell("package", "甲");
  const ends: unknown[] = [];
  // These are steps, so the samples fall at 0, 2, 10, 10.6 and 11.6 seconds. A package stands
  // until 8 seconds after the full length of the entry spring; a change to the springs can
  // therefore move the expected stages.
  for (const seconds of [0, 2, 8, 0.6, 1]) {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    ends.push(model.shown && (model.shown.way?.values.at(-1) ?? "stands"));
  }
  expect(ends).toEqual([0, "stands", "stands", -390, undefined]);
});

test("no notice covers a full-page game", async () => {
  const { tell, now } = open(new AbortController(), { isRunning: true, fillsPage: true });
  tell("package", "甲");
  // Lets pending promises run, as a notice that was let through would also be undefined before
  // that.
  await vi.advanceTimersByTimeAsync(0);
  expect(now()).toBeUndefined();
});

test("a user who is in a call, or on another page, misses a notice", async () => {
  const { tell, now } = open();
  Object.assign(stack, { page: { name: "/phone" } });
  tell("package", "甲");
  await vi.advanceTimersByTimeAsync(0);
  // Uncovers the room again, to show that the notice was dropped and not merely delayed. It also
  // resets the stack for the next test.
  Object.assign(stack, { page: undefined });
  await vi.advanceTimersByTimeAsync(1000);
  expect(now()).toBeUndefined();
});

test("a tap on a notice opens its room, or the bag if a box was opened in this room", async () => {
  vi.spyOn(appNavigatorObserver, "trackRoomOrigin").mockReturnValue();
  const entered: number[] = [];
  registerManager("room", { openChatRoomScreenShow: async (rid) => void entered.push(rid) });
  let bags = 0;
  eventCenter.addListener("BagPannel.Open", () => bags++, new AbortController().signal);
  // Each row has the notice's type and rid, the rooms entered and the number of times the bag
  // opened. The model's own room is 7.
  for (const [type, rid, room, bag] of [
    ["box", 8, [8], 0],
    ["box", 7, [], 1],
    ["package", 7, [], 0],
    ["package", 0, [], 0],
    ["piece", 9, [9], 0],
  ] as const) {
    // Empties the array in place, because the registered manager keeps pushing to this same one.
    entered.length = bags = 0;
    const life = new AbortController();
    const { model, tell } = open(life);
    tell(type, "甲", rid);
    await vi.advanceTimersByTimeAsync(0);
    model.open();
    expect([entered, bags]).toEqual([room, bag]);
    // Breaks off the notice's sleep, so that handleMessage goes on to letNext and the next row
    // finds the slot free.
    life.abort();
    await vi.advanceTimersByTimeAsync(100);
  }
});
