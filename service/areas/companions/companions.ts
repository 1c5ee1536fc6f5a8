import type { Account } from "../../world/accounts";
import { chance } from "../../world/chance";
import { skillsOf } from "./skills";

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

export function creditOf(who: Account): Credit {
  const orders = skillsOf(who).reduce((sum, { num }) => sum + num, 0);
  if (!orders) return { level: 0, orders, rate: 0, scores: [0, 0, 0], usual };
  const { int } = chance(`credit ${who.uid}`);
  const scores = usual.map(() => int(41, 51) / 10);
  return { level: Math.min(5, Math.floor(Math.log10(orders) * 1.7)), orders, rate: int(82, 101), scores, usual };
}

/** What he is known for; empty for who offers nothing. */
export const bestSkillOf = (who: Account) => skillsOf(who).toSorted((a, b) => b.num - a.num)[0]?.name ?? "";

/** What the house has checked him for. */
export const certificateOf = (who: Account) => bestSkillOf(who) && `认证${bestSkillOf(who)}`;
