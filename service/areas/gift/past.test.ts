/*
 * Compares the star rankings of two weeks with the walls of the ranked receivers, then looks at
 * how varied the sums of givers and receivers are.
 */
import { expect, test } from "vitest";
import { people } from "../../world/people";
import { rooms } from "../room/rooms";
import { everywhere, pairsOf } from "../room/tips";
import { invent } from "./past";
import { wallOf } from "./received";
import { starGifts, starsOf, starWeek } from "./stars";

test("what the rankings of a new world count hangs on the walls of those who got it, and few gave the same", () => {
  for (const owner of people.slice(0, 3)) rooms.create(owner, { name: "小屋" });
  invent();
  // Invented moments reach up to a fortnight back, so last week's rankings count too.
  const weeks = [starWeek(), starWeek() - 1];
  const stars = weeks.flatMap((week) =>
    starGifts(week).flatMap((gift) => starsOf(week, gift, "to").map((star) => ({ ...star, gift }))),
  );
  expect(stars.length).toBeGreaterThan(10);
  // A gift that is not on the wall counts as 0 and is reported as missing.
  const missing = stars.filter(({ uid, gift, number }) => (wallOf(uid).find(({ gid }) => gid === gift)?.num ?? 0) < number);
  expect(missing).toEqual([]);
  // Nearly equal sums would make the ranking look made up.
  const sums = [...pairsOf(everywhere)].slice(0, 20).map(({ total }) => total);
  expect(new Set(sums).size).toBeGreaterThan(12); // two may meet by chance
});
