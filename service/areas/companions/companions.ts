import type { Account } from "../../world/accounts";
import { chance } from "../../world/chance";
import { skillsOf } from "./crafts";
import { tallyFor } from "./ratings";

/** What those who ordered say of a companion, beside what they say of all others. */
export interface Credit {
  /** 0 for who never took an order, up to 5. */
  level: number;
  orders: number;
  /** In percent: how many of them were brought to their end. */
  rate: number;
  /** Three scores up to 5, and the same of all companions. */
  scores: number[];
  usual: number[];
}

const usual = [4.6, 4.5, 4.4];

/** What simulated companions were rated before this world began. */
function pastOf({ uid, simulated }: Account) {
  const { int } = chance(`credit ${uid}`);
  const scores = usual.map(() => int(41, 51) / 10);
  return simulated ? { orders: 20, rate: int(82, 101) / 100, scores } : { orders: 0, rate: 0, scores: [0, 0, 0] };
}

export function creditOf(who: Account): Credit {
  const orders = skillsOf(who).reduce((sum, { num }) => sum + num, 0);
  if (!orders) return { level: 0, orders, rate: 0, scores: [0, 0, 0], usual };
  const [past, { done, failed, ratings, stars }] = [pastOf(who), tallyFor(who)];
  const mean = (score: number, at: number) => (score * past.orders + (stars[at] ?? 0)) / (past.orders + ratings || 1);
  return {
    level: Math.min(5, Math.floor(Math.log10(orders) * 1.7)),
    orders,
    rate: Math.round((100 * (past.rate * past.orders + done)) / (past.orders + done + failed)),
    scores: past.scores.map(mean).map((score) => Math.round(score * 10) / 10),
    usual,
  };
}

/** What he is known for; empty for who offers nothing. */
export const bestSkillOf = (who: Account) => skillsOf(who).toSorted((a, b) => b.num - a.num)[0]?.name ?? "";

/** What the house has checked him for. */
export const certificateOf = (who: Account) => bestSkillOf(who) && `认证${bestSkillOf(who)}`;
