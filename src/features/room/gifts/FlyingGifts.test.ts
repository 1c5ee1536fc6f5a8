/*
 * Tests which gifts fly, wait or are dropped, on a fake clock and with a replaced archive loader.
 * Messages take the real way through `toMessage` and the room's events into `FlyingGifts`, and
 * `now` reads the ids in the order of their start. The stack and the event source outlive a test,
 * while the model is made anew.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Events } from "../../../base/events";
import { Util } from "../../../base/phone/Util";
import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomEvents } from "../session/events";
import { toMessage } from "../session/RoomMessage";
import { FlyingGifts } from "./FlyingGifts";

/**
 * Vitest moves `vi.mock` to the top of the file, so what its factory uses must be hoisted too.
 */
const archives = vi.hoisted(() => ({ broken: [] as number[] }));
vi.mock("../../../kit/gift/giftArchive", () => ({
  cacheGiftWithTry: async (id: number) => {
    if (archives.broken.includes(id)) throw new Error("broken");
    return true;
  },
}));

// These pages never finish loading, as the tests need only their place on the stack.
for (const name of ["/room", "/image"] as const) registerScreen(name, () => new Promise<never>(() => {}));

const events = new Events<RoomEvents>();
let flights: FlyingGifts;
let end: AbortController;
/**
 * The id serves as uuid unless one is given, so giving the same id twice counts as one gift.
 */
const give = (id: number, uuid = `${id}`) => say({ type: "package", uuid, uid: 1, uids: ["2"], gift: { id, type: "normal" } });
function say(extra: object) {
  const message = toMessage({ content: "", extra });
  if (message) events.emit("room.message", message);
}
const now = () => flights.flying.map(({ gift }) => gift.id);
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeEach(() => {
  vi.useFakeTimers();
  // Ends the listeners and flights of the test before, which would otherwise hear the same
  // `events`.
  end?.abort();
  end = new AbortController();
  archives.broken = [];
  Util.appState = "resumed";
  if (!stack.top) stack.open("/room", {} as never);
  flights = new FlyingGifts({ events } as ChatRoomData, end.signal);
});

test("three gifts fly at a time, each once; a mount never waits, and a broken or endless gift does not hold up the next", async () => {
  archives.broken = [1];
  vi.spyOn(console, "warn").mockImplementationOnce(() => {});
  for (const id of [1, 2, 3, 3, 4, 5]) give(id);
  say({ type: "notify", _uuid: "m", mounts: { id: 101, type: "fullscreen" } });
  // The second 3 is dropped by its uuid, 4 and 5 wait, and the mount flies as a fourth.
  expect(now()).toEqual([1, 2, 3, 101]);
  await pass(10);
  // Gift 1 failed while loading, and 4 took its place at the end of the list.
  expect(now()).toEqual([2, 3, 101, 4]);
  await pass(1000);
  // After 1010 ms the gifts are past their 1000 ms of coming and play; an earlier call of `end`
  // would do nothing.
  for (const flight of flights.flying) if (flight.gift.id !== 3) flight.end(); // the end of 3 is never reported
  await pass(0);
  expect(now()).toEqual([2, 3, 4]); // the end of the mount lets no other gift start
  await pass(1500);
  expect(now()).toEqual([3, 5]);
  // Without a reported end a gift takes 1000 + 20,000 + 1500 = 22,500 ms, so 3 and 5 are both over
  // by then.
  await pass(25_000);
  expect(now()).toEqual([]);
});

test.each([
  ["in the background", () => void (Util.appState = "paused"), () => void (Util.appState = "resumed")],
  ["below another page", () => void stack.open("/image", {} as never), () => void stack.top?.close()],
])("a gift that came %s flies when the user returns, unless it is old", async (_, leave, comeBack) => {
  leave();
  give(1);
  await pass(20_000);
  for (const id of [2, 3, 4, 5]) give(id);
  // Gift 1 is now 35 s old and over the limit of 30 s; the others are 15 s old, but only three of
  // the four find a place.
  await pass(15_000);
  expect(now()).toEqual([]);
  comeBack();
  await pass(250);
  expect(now()).toEqual([2, 3, 4]);
});

test("a short look at another app loses no gift that waits for its turn", async () => {
  for (const id of [1, 2, 3, 4]) give(id);
  Util.appState = "paused";
  await pass(100);
  Util.appState = "resumed";
  // The return finds no free place, so 4 must stay in the queue until the first three have ended.
  await pass(1300);
  for (const flight of [...flights.flying]) flight.end();
  await pass(1600);
  expect(now()).toEqual([4]);
});
