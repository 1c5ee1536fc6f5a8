import type { Account } from "../../world/accounts";
import { chance } from "../../world/chance";
import { skillsOf } from "./crafts";
import { meansIn, sumFor } from "./ratingSums";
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

export function creditOf(who: Account): Credit {
  const orders = skillsOf(who).reduce((sum, { num }) => sum + num, 0);
  if (!orders) return { level: 0, orders, rate: 0, scores: [0, 0, 0] };
  const { done, failed } = tallyFor(who);
  const past = orders - done;
  const kept = past * (chance(`credit ${who.uid}`).int(82, 101) / 100);
  return {
    level: Math.min(5, Math.floor(Math.log10(orders) * 1.7)),
    orders,
    rate: Math.round((100 * (kept + done)) / (orders + failed)),
    scores: meansIn(sumFor(who)),
  };
}

/** What he is known for; empty for who offers nothing. */
export const bestSkillOf = (who: Account) => skillsOf(who).toSorted((a, b) => b.num - a.num)[0]?.name ?? "";

/** What the house has checked him for. */
export const certificateOf = (who: Account) => bestSkillOf(who) && `认证${bestSkillOf(who)}`;
