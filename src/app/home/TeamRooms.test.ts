/*
 * Checks how TeamRooms merges responses into its list and queue. Lists are compared as text, so
 * "3b 2" means room 3 named "b" above room 2. Lists start at snapshot 10, and responses with
 * higher numbers count as newer.
 */
import { expect, test, vi } from "vitest";
import type { RoomChanges, TeamRoom } from "./homeApi";
import { TeamRooms } from "./TeamRooms";

const room = (rid: number, name = "") => ({ rid: `${rid}`, name }) as TeamRoom;
const news = (snapshot: number, facts: Partial<RoomChanges> = {}): RoomChanges => ({
  snapshot: BigInt(snapshot),
  isAll: false,
  opened: [],
  changed: [],
  closed: [],
  ...facts,
});
const shown = ({ shown = [] }: TeamRooms) => shown.map(({ rid, name }) => rid + name).join(" ");

function startWith(...rids: number[]) {
  const rooms = new TeamRooms();
  rooms.begin(news(10, { opened: rids.map((rid) => room(rid)) }));
  return rooms;
}
const letAllIn = (rooms: TeamRooms) => {
  // Sixty calls are enough to empty a queue that holds at most fifty rooms.
  for (let seconds = 0; seconds < 60; seconds++) rooms.letIn();
  return shown(rooms);
};

test("new rooms appear one by one, the newest on top, and a room that is sent twice stays one card", () => {
  const rooms = startWith(2, 1, 1);
  // Room 1 is already shown, so it is updated in place. Room 3 keeps its first position but takes
  // its later name, which leaves 3b and 4 in the queue.
  rooms.follow(news(11, { opened: [room(3), room(1, "again"), room(4), room(3, "b")] }));
  expect(shown(rooms)).toBe("2 1again");
  rooms.letIn();
  expect(shown(rooms)).toBe("3b 2 1again");
  expect(letAllIn(rooms)).toBe("4 3b 2 1again");
});

test.each<[string, RoomChanges[], string]>([
  [
    "a changed room keeps its place, also one in the queue",
    [news(11, { opened: [room(3)], changed: [room(1, "x"), room(3, "y"), room(9)] })],
    "3y 2 1x",
  ],
  [
    "a closed room disappears, also one in the queue",
    [news(11, { opened: [room(3), room(4)] }), news(12, { closed: ["2", "3"] })],
    "4 1",
  ],
  ["an older response changes nothing", [news(12, { opened: [room(3)] }), news(11, { closed: ["1"] })], "3 2 1"],
  [
    "a whole list replaces the shown rooms and the queue",
    [news(11, { opened: [room(3)] }), news(12, { isAll: true, opened: [room(6)] })],
    "6",
  ],
  ["a whole list without news changes nothing", [news(10, { isAll: true, opened: [room(6)] })], "2 1"],
])("%s", (_, answers, list) => {
  const rooms = startWith(2, 1);
  for (const answer of answers) rooms.follow(answer);
  expect(letAllIn(rooms)).toBe(list);
});

test("a reload replaces the list, also after the service has restarted its snapshots", () => {
  const rooms = startWith(2, 1);
  rooms.begin(news(5, { opened: [room(6)] }));
  // `begin` has accepted snapshot 5 after 10, so 6 counts as newer here.
  rooms.follow(news(6, { opened: [room(7)] }));
  expect(letAllIn(rooms)).toBe("7 6");
});

test("while the user touches the list, cards change but stay where they are", () => {
  const rooms = startWith(2, 1);
  rooms.hold(true);
  rooms.follow(news(11, { opened: [room(3)], changed: [room(1, "x")], closed: ["2"] }));
  // Room 2 is closed but stays visible, as removing it would move room 1 under the finger.
  expect(letAllIn(rooms)).toBe("2 1x");
  rooms.hold(false);
  // Moves the clock past the half second for which the cards stay in place after the release.
  const later = vi.spyOn(performance, "now").mockReturnValue(performance.now() + 1000);
  expect(letAllIn(rooms)).toBe("3 1x");
  later.mockRestore();
});

test("of many new rooms the newest fifty stay", () => {
  const rooms = startWith(1);
  rooms.follow(news(11, { opened: Array.from({ length: 70 }, (_, index) => room(index + 100)) }));
  const list = letAllIn(rooms).split(" ");
  // Of rooms 100 to 169 the queue keeps 120 to 169. The last one to enter makes 51 with room 1,
  // which drops off the end.
  expect([list.length, list[0], list.at(-1)]).toEqual([50, "169", "120"]);
});
