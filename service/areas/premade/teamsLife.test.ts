/*
 * Lets simulated teams live through their whole cycle on a shifted clock, and checks that a real
 * guest can revive an ended one, keep it going, and that it empties after he leaves.
 */
import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { runBotsFor } from "../../world/botSchedule";
import { shiftClock } from "../../world/clock";
import { simulatedPeople } from "../../world/simulatedPeople";
import type { Room } from "../room/Room";
import { rooms } from "../room/rooms";
import { checkMayEnterRoom, enterRoom, leaveRoom } from "../room/visits";
import { teamList } from "./teams";
import "./teamsLife";

async function pass(minutes: number) {
  for (let seconds = 0; seconds < minutes * 60; seconds += 6) {
    // Steps of six seconds match the slowest job of the teams, so the clock and the jobs advance
    // together.
    shiftClock(6000);
    await runBotsFor(6000);
  }
}

/** The listed teams, without the rooms that the service always has. */
const shown = () =>
  teamList
    .since(0)
    .data.match_list.map(({ rid }) => rooms.find(Number(rid)))
    .filter(({ owner }) => !simulatedPeople.includes(owner));

test("a new user who chose a team before he registered can still play with it, even if it has ended", async () => {
  await pass(1);
  const first = shown();
  expect(first).toHaveLength(8);
  await pass(3);
  expect(shown()).toEqual(expect.arrayContaining(first));
  await pass(20);
  // Teams are due to end after at most 14 minutes and 24 have passed. A host may have opened his
  // room again, so a closed one is searched for.
  const ended = first.find(({ closed }) => closed) as Room;
  const guest = accounts.create({ name: "小星星" });
  checkMayEnterRoom(ended, guest);
  await pass(0.2);
  enterRoom(ended, guest);
  await pass(20);
  expect([...ended.visitors.keys()]).toEqual(expect.arrayContaining([guest.uid, ended.owner.uid]));
  leaveRoom(guest.uid);
  const guests: (number | false)[] = [];
  while (guests.length < 30) {
    await pass(1);
    // Yields false while the room is open, so a 0 can only come from a closed room.
    guests.push(ended.closed && ended.visitors.size);
  }
  expect(guests).toContain(0); // the closed room was empty at least once; later its host may open it again
  expect(shown()).toHaveLength(8);
});
