import type { Account } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { syncAccount } from "../pay/purse";
import { vipGrowthByTitle } from "./titleOffers";

const highest = 100;

/** The coins from a level to the next one. */
const spanOf = (level: number) => (level < highest ? 50 * Math.max(1, level) : 0);

/** What a user has spent since his level began, in whole cents. */
const progress = persistentMap<number, number>("vipProgress");

/** In whole coins, except `money`: all that he ever spent, in cents. */
export function levelOf({ uid, vip }: Account) {
  const start = vip && 50 + 25 * vip * (vip - 1);
  return { vip, vip_start: start, vip_end: start + spanOf(vip), money: start * 100 + (progress.get(uid) ?? 0) };
}

/** Raises the VIP level for money spent. It grows faster with a title. */
export function raiseVip(me: Account, cents: number) {
  if (me.simulated || cents <= 0) return;
  const before = me.vip;
  let given = (progress.get(me.uid) ?? 0) + Math.round(cents * (vipGrowthByTitle[me.title] ?? 1));
  for (; me.vip < highest && given >= spanOf(me.vip) * 100; me.vip++) given -= spanOf(me.vip) * 100;
  progress.set(me.uid, given);
  if (me.vip !== before) syncAccount(me);
}
