import { type Account, accounts } from "../../world/accounts";
import { offeredSkillsOf, type ServiceOption } from "./companionSkills";
import { type PastOrders, starsOf } from "./pastRatings";
import { addRatingSums, orderTallyFor, sumRatings } from "./ratings";

const past = new Map<string, ReturnType<typeof sumRatings>>();

/** The sum of the invented ratings from before the service's first start. */
function sumBefore(of: PastOrders) {
  const key = `${of.uid} ${of.way}`;
  const sum = past.get(key) ?? sumRatings(of.orders ? starsOf(of) : []);
  past.set(key, sum);
  return sum;
}

export const pastOrdersOf = ({ uid }: Account, { cid, past = 0 }: ServiceOption): PastOrders => ({ uid, way: cid, orders: past });

/** The sum of all ratings of a companion, or of one of his skills. */
export const ratingSumFor = (who: Account, skill?: number) =>
  offeredSkillsOf(who)
    .filter(({ cid }) => skill === undefined || cid === skill)
    .flatMap(({ ways }) => ways)
    .map((way) => sumBefore(pastOrdersOf(who, way)))
    .reduce(addRatingSums, orderTallyFor(who, skill));

/** The average of each score, rounded to one decimal. 0 without ratings. */
export const averageStars = ({ ratings, stars }: Pick<ReturnType<typeof sumRatings>, "ratings" | "stars">) =>
  stars.map((sum) => Math.round((10 * sum) / (ratings || 1)) / 10);

/** The average scores of all companions, or of all who offer this skill. */
export const averageScoresFor = (skill?: number) =>
  averageStars([...accounts.all.values()].map((who) => ratingSumFor(who, skill)).reduce(addRatingSums, sumRatings([])));
