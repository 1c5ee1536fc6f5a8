import type { Account } from "../../world/accounts";
import { unixNow } from "../../world/clock";
import { DiskTable, persistentMap } from "../../world/kept";
import { skillCidOfService } from "./services";

/** A buyer's rating of a finished order. */
export interface Rating {
  /** The order's number. `way` is the number of the service. */
  oid: number;
  way: number;
  by: number;
  /** Three scores from 1 to 5. */
  stars: number[];
  text: string;
  tags: string[];
  anonymous: boolean;
  /** When the buyer rated, in seconds. */
  at: number;
  /** Units and total of the order. Older ratings lack it. */
  paid?: { num: number; money: number };
}

/** Counts of a companion's orders and ratings, for one service. */
interface Tally {
  done: number;
  failed: number;
  ratings: number;
  /** The sums of the three scores. */
  stars: number[];
  /** How many ratings gave one star on average, two stars, and so on. */
  spread: number[];
}

/** Ratings by companion, and by companion and service. */
const ratings = new DiskTable<Rating>("ratings");
const tallies = persistentMap<number, Map<number, Tally>>("orderTallies");
/** The buyers of each companion's skill. */
const buyers = persistentMap<string, Map<number, boolean>>("orderBuyers");

const blank = (): Tally => ({ done: 0, failed: 0, ratings: 0, stars: [0, 0, 0], spread: [0, 0, 0, 0, 0] });
const added = (one: number[], other: number[] = []) => one.map((sum, at) => sum + (other[at] ?? 0));

/** Averages the scores to one number for lists. */
export const meanScore = (stars: number[]) => Math.round(stars.reduce((sum, star) => sum + star, 0) / (stars.length || 1));

export function sumRatings(all: number[][]): Pick<Tally, "ratings" | "stars" | "spread"> {
  const { stars, spread } = blank();
  for (const scores of all) {
    for (const [at, score] of scores.entries()) stars[at] = (stars[at] ?? 0) + score;
    const whole = meanScore(scores) - 1;
    spread[whole] = (spread[whole] ?? 0) + 1;
  }
  return { ratings: all.length, stars, spread };
}

function tallyOf(companion: number, way: number): Tally {
  const own = tallies.getOrCreateMap(companion);
  return own.get(way) ?? own.add(way, blank());
}

/** Counts an order that has ended. */
export function countOrder(companion: number, way: number, buyer: number, isDone: boolean) {
  tallyOf(companion, way)[isDone ? "done" : "failed"]++;
  if (isDone) buyers.getOrCreateMap(`${companion} ${skillCidOfService(way)}`).set(buyer, true);
}

export const buyersOf = ({ uid }: Account, skill: number) => buyers.get(`${uid} ${skill}`)?.size ?? 0;

/** Adds a buyer's rating. The caller makes sure that no order is rated twice. */
export function rateCompanion(companion: number, rating: Omit<Rating, "at">) {
  const whole = { ...rating, at: unixNow() };
  for (const owner of [companion, `${companion} ${rating.way}`]) ratings.put(whole, owner, rating.oid);
  const tally = tallyOf(companion, rating.way);
  Object.assign(tally, addRatingSums(tally, sumRatings([rating.stars])));
}

/** Ratings of one service, or of all, the newest first. */
export const ratingsOf = ({ uid }: Account, way?: number, before?: number, max = 20) =>
  ratings.before(way === undefined ? uid : `${uid} ${way}`, before, max);

type Sum = ReturnType<typeof sumRatings>;

export const addRatingSums = (one: Sum, other: Sum): Sum => ({
  ratings: one.ratings + other.ratings,
  stars: added(one.stars, other.stars),
  spread: added(one.spread ?? blank().spread, other.spread),
});

/** The counts of all services, of one skill's services, or of one service. */
export function orderTallyFor({ uid }: Account, skill?: number, only?: number): Tally {
  const sum = blank();
  for (const [way, tally] of tallies.get(uid) ?? []) {
    if ((skill !== undefined && skillCidOfService(way) !== skill) || (only !== undefined && way !== only)) continue;
    sum.done += tally.done;
    sum.failed += tally.failed;
    Object.assign(sum, addRatingSums(sum, tally));
  }
  return sum;
}
