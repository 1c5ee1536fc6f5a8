import { type Account, accounts } from "../../world/accounts";
import { craftsOf, type Way } from "./crafts";
import { type Past, starsOf } from "./pastRatings";
import { joinedSums, sumOf, tallyFor } from "./ratings";

const past = new Map<string, ReturnType<typeof sumOf>>();

/** Of the time before this world began. */
function sumBefore(of: Past) {
  const key = `${of.uid} ${of.way}`;
  const sum = past.get(key) ?? sumOf(of.orders ? starsOf(of) : []);
  past.set(key, sum);
  return sum;
}

export const pastOf = ({ uid }: Account, { cid, past = 0 }: Way): Past => ({ uid, way: cid, orders: past });

/** All that was ever said of a companion, or of one of his skills. */
export const sumFor = (who: Account, skill?: number) =>
  craftsOf(who)
    .filter(({ cid }) => skill === undefined || cid === skill)
    .flatMap(({ ways }) => ways)
    .map((way) => sumBefore(pastOf(who, way)))
    .reduce(joinedSums, tallyFor(who, skill));

/** To one decimal. Nobody's are 0. */
export const meansIn = ({ ratings, stars }: Pick<ReturnType<typeof sumOf>, "ratings" | "stars">) =>
  stars.map((sum) => Math.round((10 * sum) / (ratings || 1)) / 10);

/** The three scores of all companions, or of all who offer the same. */
export const usualScores = (skill?: number) =>
  meansIn([...accounts.all.values()].map((who) => sumFor(who, skill)).reduce(joinedSums, sumOf([])));
