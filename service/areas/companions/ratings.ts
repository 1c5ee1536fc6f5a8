import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { kept, Shelf } from "../../world/kept";
import { skillOf } from "./services";

/** What was written of a finished order. */
export interface Rating {
  /** The order's number, and the way that was ordered. */
  oid: number;
  way: number;
  by: number;
  /** Three scores from 1 to 5. */
  stars: number[];
  text: string;
  tags: string[];
  anonymous: boolean;
  /** In seconds. */
  at: number;
}

/** What a companion's orders came to, for each way. */
interface Tally {
  done: number;
  failed: number;
  ratings: number;
  stars: number[];
}

/** By the companion, and by his ways. */
const ratings = new Shelf<Rating>("ratings");
const tallies = kept<number, Map<number, Tally>>("orderTallies");
const blank: Tally = { done: 0, failed: 0, ratings: 0, stars: [0, 0, 0] };

function tallyOf(companion: number, way: number): Tally {
  const own = tallies.inner(companion);
  return own.get(way) ?? own.add(way, { ...blank, stars: [0, 0, 0] });
}

/** An order has ended. */
export function countOrder(companion: number, way: number, isDone: boolean) {
  tallyOf(companion, way)[isDone ? "done" : "failed"]++;
}

/** Whoever ordered rates his companion. Once for each order: that is for the order to know. */
export function rate(companion: number, rating: Omit<Rating, "at">) {
  const whole = { ...rating, at: Math.floor(now() / 1000) };
  for (const owner of [companion, `${companion} ${rating.way}`]) ratings.put(whole, owner, rating.oid);
  const tally = tallyOf(companion, rating.way);
  tally.ratings++;
  tally.stars = tally.stars.map((sum, at) => sum + (rating.stars[at] ?? 0));
}

/** The newest first: those of one way, or of all. */
export const ratingsOf = ({ uid }: Account, way?: number, before?: number, most = 20) =>
  ratings.before(way === undefined ? uid : `${uid} ${way}`, before, most);

/** The sums of all ways, or of those of one skill. */
export function tallyFor({ uid }: Account, skill?: number): Tally {
  const sum = { ...blank, stars: [0, 0, 0] };
  for (const [way, { done, failed, ratings, stars }] of tallies.get(uid) ?? []) {
    if (skill !== undefined && skillOf(way) !== skill) continue;
    sum.done += done;
    sum.failed += failed;
    sum.ratings += ratings;
    sum.stars = sum.stars.map((all, at) => all + (stars[at] ?? 0));
  }
  return sum;
}
