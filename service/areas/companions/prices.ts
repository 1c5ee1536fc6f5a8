import type { Account } from "../../world/accounts";
import { seededRandom } from "../../world/seededRandom";
import { goodsOf } from "../bag/giftCatalog";

/** What an order can be paid with, the cheapest first: it is shown in whole coins, which others have not got. */
export const payingGifts = goodsOf("gift")
  .filter(({ price }) => price % 100 === 0)
  .sort((a, b) => a.price - b.price);

/** 0: some old companions are paid by the unit, where the phone's store allows that. 1: all others are paid with gifts. */
export const versionFor = ({ uid, simulated }: Account, platform = "") =>
  platform !== "ios" && simulated && seededRandom(`pricing ${uid}`).next() < 0.25 ? 0 : 1;

/** What somebody pays for one unit at this price: the cheapest gift that is worth it may be worth more. */
export const costOf = (who: Account, price: number, platform?: string) =>
  (versionFor(who, platform) && payingGifts.find((gift) => gift.price >= price)?.price) || price;
