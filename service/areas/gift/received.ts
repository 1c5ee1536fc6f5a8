import { type Account, accounts } from "../../world/accounts";
import { chance } from "../../world/chance";
import { kept } from "../../world/kept";
import { type Good, goods, goodsOf } from "../bag/goods";
import { earn, type Terms } from "../pay/purse";

const received = kept<number, Map<number, number>>("received");

/** What somebody is given hangs on the wall of his page. */
export function hangOnWall({ uid }: Account, { id }: Good, number: number) {
  const wall = received.inner(uid);
  wall.set(id, (wall.get(id) ?? 0) + number);
}

/** It earns him something, too, whoever it comes from. */
export function receiveGift(who: Account, good: Good, number: number, terms?: Terms) {
  hangOnWall(who, good, number);
  earn(who, good, number, terms);
}

/** Simulated people had a life before this world was first opened. */
function before(uid: number, price: number) {
  return accounts.get(uid)?.simulated ? Math.floor((chance(`gifts ${uid} ${price}`).next() ** 3 * 60_000) / price) : 0;
}

/** How often somebody was given what, the most frequent first. */
export const wallOf = (uid: number) =>
  goodsOf("gift")
    .map(({ id, name, price }) => ({ gid: id, name, num: before(uid, price) + (received.get(uid)?.get(id) ?? 0) }))
    .filter(({ num }) => num > 0)
    .sort((a, b) => b.num - a.num);

/** How popular somebody is: what all gifts were worth that he ever got, in whole coins. */
export const flameOf = (uid: number) =>
  Math.floor(wallOf(uid).reduce((sum, { gid, num }) => sum + (goods.get(gid)?.price ?? 0) * num, 0) / 100);
