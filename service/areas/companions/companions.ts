import type { Account } from "../../world/accounts";
import { seededRandom } from "../../world/seededRandom";
import { skillSummariesOf } from "./companionSkills";
import { averageStars, sumFor } from "./ratingSums";
import { tallyFor } from "./ratings";

/** What those who ordered say of a companion. */
export interface Credit {
  /** 0 for who never took an order, up to 5. */
  level: number;
  orders: number;
  /** In percent: how many of them were brought to their end. */
  rate: number;
  /** Three scores up to 5. */
  scores: number[];
}

export function reputationOf(who: Account): Credit {
  const orders = skillSummariesOf(who).reduce((sum, { num }) => sum + num, 0);
  if (!orders) return { level: 0, orders, rate: 0, scores: [0, 0, 0] };
  const { done, failed } = tallyFor(who);
  const past = orders - done;
  const kept = past * (seededRandom(`credit ${who.uid}`).int(82, 101) / 100);
  return {
    level: Math.min(5, Math.floor(Math.log10(orders) * 1.7)),
    orders,
    rate: Math.round((100 * (kept + done)) / (orders + failed)),
    scores: averageStars(sumFor(who)),
  };
}

/** What he is known for; empty for who offers nothing. */
export const bestSkillOf = (who: Account) => skillSummariesOf(who).toSorted((a, b) => b.num - a.num)[0]?.name ?? "";

/** What the house has checked him for. */
export const certificateOf = (who: Account) => bestSkillOf(who) && `认证${bestSkillOf(who)}`;
