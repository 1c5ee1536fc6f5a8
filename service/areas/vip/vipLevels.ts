import type { Account } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { syncAccount } from "../pay/purse";
import { vipGrowthByTitle } from "./titleOffers";

const maxLevel = 100;

/** The coins that a user must spend to get from this level to the next one. */
const spanOf = (level: number) => (level < maxLevel ? 50 * Math.max(1, level) : 0);

/** A user's experience since his level began: the cents that he spent, times the factor of his title. */
const progress = persistentMap<number, number>("vipProgress");

/** A user's VIP level with its start and end, in whole coins. `money` is all his experience, in cents. */
export function vipProgressOf({ uid, vip }: Account) {
  const start = vip && 50 + 25 * vip * (vip - 1);
  return { vip, vip_start: start, vip_end: start + spanOf(vip), money: start * 100 + (progress.get(uid) ?? 0) };
}

/** Raises the VIP level for money spent. It grows faster with a title. */
export function raiseVip(me: Account, cents: number) {
  if (me.simulated || cents <= 0) return;
  const before = me.vip;
  let given = (progress.get(me.uid) ?? 0) + Math.round(cents * (vipGrowthByTitle[me.title] ?? 1));
  for (; me.vip < maxLevel && given >= spanOf(me.vip) * 100; me.vip++) given -= spanOf(me.vip) * 100;
  progress.set(me.uid, given);
  if (me.vip !== before) syncAccount(me);
}
