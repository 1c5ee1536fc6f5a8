import type { Account } from "../../world/accounts";
import { seededRandom } from "../../world/seededRandom";
import { skillSummariesOf } from "./companionSkills";
import { averageStars, ratingSumFor } from "./ratingSums";
import { orderTallyFor } from "./ratings";

/** A companion's reputation, from his orders and their ratings. */
export interface Credit {
  /** From 0 (no orders yet) to 5. */
  level: number;
  orders: number;
  /** The percentage of orders that were completed. */
  rate: number;
  /** Three scores up to 5. */
  scores: number[];
}

export function reputationOf(who: Account): Credit {
  const orders = skillSummariesOf(who).reduce((sum, { num }) => sum + num, 0);
  if (!orders) return { level: 0, orders, rate: 0, scores: [0, 0, 0] };
  const { done, failed } = orderTallyFor(who);
  const past = orders - done;
  const kept = past * (seededRandom(`credit ${who.uid}`).int(82, 101) / 100);
  return {
    level: Math.min(5, Math.floor(Math.log10(orders) * 1.7)),
    orders,
    rate: Math.round((100 * (kept + done)) / (orders + failed)),
    scores: averageStars(ratingSumFor(who)),
  };
}

/** The name of the skill with most orders; empty if he offers none. */
export const bestSkillOf = (who: Account) => skillSummariesOf(who).toSorted((a, b) => b.num - a.num)[0]?.name ?? "";

/** The text of the certificate on a profile; empty without a skill. */
export const certificateOf = (who: Account) => bestSkillOf(who) && `认证${bestSkillOf(who)}`;
