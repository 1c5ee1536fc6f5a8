/*
 * Plays a client that applies differences to its own copy of the team list, while random hosts
 * open, close, enter and leave their rooms. At the end its copy must equal a full load.
 */
import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import { seededRandom } from "../../world/seededRandom";
import { serialToNumber } from "../../world/serials";
import { setClosed } from "../room/manage";
import { rooms } from "../room/rooms";
import { enterRoom, leaveRoom } from "../room/visits";
import { teamList } from "./teams";

test("a client that loads only changes knows the same rooms as one that loads all", () => {
  const { int, next } = seededRandom("teams");
  const hosts = Array.from({ length: 12 }, (_, index) => accounts.create({ name: `房主${index}`, sex: 1 }));
  const owned = hosts.map((host) => rooms.create(host, { type: "king" }));
  const known = new Map<string, unknown>();
  let snapshot = 0;
  const follow = () => {
    // The list compares rooms at most every 300 ms, so without this step recent changes could be
    // missed.
    shiftClock(1000);
    const { data, beside } = teamList.since(snapshot);
    snapshot = serialToNumber(data.snapshot_id);
    if (beside.is_all) known.clear();
    for (const room of [...data.match_list, ...beside.diff]) known.set(room.rid, room);
    for (const rid of beside.delete) known.delete(rid);
  };
  for (let turn = 0; turn < 400; turn++) {
    const at = int(0, hosts.length);
    const [host, room] = [hosts[at], owned[at]];
    if (!host || !room) continue;
    // A room is listed only while it is open and occupied, so both closing and leaving remove it.
    if (next() < 0.3) setClosed(room, host, !room.closed);
    else if (room.visitors.has(host.uid)) leaveRoom(host.uid);
    else if (!room.closed) enterRoom(room, host);
    // Skipped turns let several changes, such as a removal and a return, fall between two
    // snapshots.
    if (next() < 0.4) follow();
  }
  follow();
  const all = teamList.since(0).data.match_list;
  // Guards against a comparison of two empty lists.
  expect(all.length).toBeGreaterThan(1);
  expect(known).toEqual(new Map(all.map((room) => [room.rid, room])));
  expect(teamList.since(snapshot + 1).beside.is_all).toBe(true); // an id from an earlier run of the service
});
