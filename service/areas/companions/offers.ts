import type { Skill } from "../../../wire/profile";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { skillSummariesOf } from "./companionSkills";

/** A companion with one of his skills. */
export interface CompanionOffer {
  who: Account;
  skill: Skill;
  /** The lowest price, in cents. */
  price: number;
  isCheap: boolean;
}

export const takesOrders = ({ role, deleted, resting, barredUntil }: Account) =>
  role === 3 && !deleted && !resting && barredUntil * 1000 <= now();

/** All companions who take orders for a skill now. */
export const offersOf = (cid: number, platform?: string): CompanionOffer[] =>
  [...accounts.all.values()].filter(takesOrders).flatMap((who) => {
    const skill = skillSummariesOf(who, platform).find((one) => one.cid === cid);
    const [{ price, cheap } = { price: 0, cheap: 0 }] = skill?._price ?? [];
    return skill ? { who, skill, price, isCheap: cheap > 0 } : [];
  });
