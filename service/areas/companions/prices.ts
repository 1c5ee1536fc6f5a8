import type { Account } from "../../world/accounts";
import { seededRandom } from "../../world/seededRandom";
import { giftsOfKind } from "../bag/giftCatalog";

/**
 * Gifts that can pay for orders, the cheapest first. Only those that cost whole coins, because clients show prices in coins.
 */
export const payingGifts = giftsOfKind("gift")
  .filter(({ price }) => price % 100 === 0)
  .sort((a, b) => a.price - b.price);

/** How orders of a companion are paid: 1 with gifts, 0 by the unit. 0 only for some simulated companions, and never on iOS. */
export const paymentModeOf = ({ uid, simulated }: Account, platform = "") =>
  platform !== "ios" && simulated && seededRandom(`pricing ${uid}`).next() < 0.25 ? 0 : 1;

/** What one unit costs the buyer: the price of the cheapest gift that is worth it. */
export const unitCostOf = (who: Account, price: number, platform?: string) =>
  (paymentModeOf(who, platform) && payingGifts.find((gift) => gift.price >= price)?.price) || price;
