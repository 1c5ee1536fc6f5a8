import { type Account, accounts } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { type GiftItem, giftCatalog, giftsOfKind } from "../bag/giftCatalog";
import { creditGiftIncome, type GiftIncomeTerms } from "../pay/purse";

const received = persistentMap<number, Map<number, number>>("received");

/** Adds a gift to the wall on its receiver's profile. */
export function addToGiftWall({ uid }: Account, { id }: GiftItem, number: number) {
  const wall = received.getOrCreateMap(uid);
  wall.set(id, (wall.get(id) ?? 0) + number);
}

export function receiveGift(who: Account, good: GiftItem, number: number, terms?: GiftIncomeTerms) {
  addToGiftWall(who, good, number);
  creditGiftIncome(who, good, number, terms);
}

/** Invented gifts that simulated users got before the service's first start. */
function before(uid: number, price: number) {
  return accounts.get(uid)?.simulated ? Math.floor((seededRandom(`gifts ${uid} ${price}`).next() ** 3 * 60_000) / price) : 0;
}

/** How many of each gift a user got, the most frequent first. */
export const giftWallOf = (uid: number) =>
  giftsOfKind("gift")
    .map(({ id, name, price }) => ({ gid: id, name, num: before(uid, price) + (received.get(uid)?.get(id) ?? 0) }))
    .filter(({ num }) => num > 0)
    .sort((a, b) => b.num - a.num);

/** A user's popularity: the value of all gifts that he ever got, in whole coins. */
export const popularityScoreOf = (uid: number) =>
  Math.floor(giftWallOf(uid).reduce((sum, { gid, num }) => sum + (giftCatalog.get(gid)?.price ?? 0) * num, 0) / 100);
