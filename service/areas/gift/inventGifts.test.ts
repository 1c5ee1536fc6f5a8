/*
 * Runs the invention once and compares what it wrote to the star rankings, the gift walls and the
 * tips of all rooms.
 */
import { expect, test } from "vitest";
import { simulatedPeople } from "../../world/simulatedPeople";
import { rooms } from "../room/rooms";
import { allRoomsKey, pairsOf } from "../room/tips";
import { inventGifts } from "./inventGifts";
import { giftWallOf } from "./received";
import { starGifts, starRanking, starWeek } from "./stars";

test("invented gifts are on the walls of those in the rankings, and few sums are equal", () => {
  // Tips are placed in open rooms of simulated owners, so some must exist before the invention
  // runs.
  for (const owner of simulatedPeople.slice(0, 3)) rooms.create(owner, { name: "小屋" });
  inventGifts();
  const weeks = [starWeek(), starWeek() - 1];
  const stars = weeks.flatMap((week) =>
    starGifts(week).flatMap((gift) => starRanking(week, gift, "to").map((star) => ({ ...star, gift }))),
  );
  // Without enough stars, the empty list expected below would prove nothing.
  expect(stars.length).toBeGreaterThan(10);
  // A wall may show more than the ranking, because simulated users also have gifts from before the
  // first start.
  const missing = stars.filter(({ uid, gift, number }) => (giftWallOf(uid).find(({ gid }) => gid === gift)?.num ?? 0) < number);
  expect(missing).toEqual([]);
  const sums = [...pairsOf(allRoomsKey)].slice(0, 20).map(({ total }) => total);
  expect(new Set(sums).size).toBeGreaterThan(12); // two may be equal by chance
});
