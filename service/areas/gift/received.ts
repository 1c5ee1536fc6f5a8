import { accounts } from "../../world/accounts";
import { chance } from "../../world/chance";
import { kept } from "../../world/kept";
import { goods } from "./goods";

const received = kept<number, Map<number, number>>("received");

/** Notes what somebody was given, for the wall of gifts on his page. */
export function receive(uid: number, good: number, number = 1) {
  const wall = received.inner(uid);
  wall.set(good, (wall.get(good) ?? 0) + number);
}

/** Simulated people had a life before this world was first opened. */
function before(uid: number, price: number) {
  return accounts.get(uid)?.simulated ? Math.floor((chance(`gifts ${uid} ${price}`).next() ** 3 * 60_000) / price) : 0;
}

/** How often somebody was given what, the most frequent first. */
export const wallOf = (uid: number) =>
  [...goods.values()]
    .filter(({ kind }) => kind === "gift")
    .map(({ id, name, price }) => ({ gid: id, name, num: before(uid, price) + (received.get(uid)?.get(id) ?? 0) }))
    .filter(({ num }) => num > 0)
    .sort((a, b) => b.num - a.num);
