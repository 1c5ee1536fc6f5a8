import { boxGrades } from "../../../wire/gifts";
import type { Account } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { countInBag, requireCommodity, spendCoupon, takeFromBag } from "../bag/bags";
import { cidOfGift, commodities, pieceCids } from "../bag/commodities";
import type { GiftItem } from "../bag/giftCatalog";
import type { PurchaseRequest } from "../pay/sales";
import { grantRewards } from "../rewards/rewards";
import { boxCid, boxKeyCid, drawPrizes, gradeOfGift } from "./luck";

const maxCount = 999;

export function parseGiftCount(number: unknown): number {
  const count = Number(number);
  if (!Number.isSafeInteger(count) || count < 1 || count > maxCount) throw new Refusal("礼物数量有误");
  return count;
}

/** What in a user's bag can pay for a gift: the same gift, a box's key, or a coupon with a discount. */
export function giftPaymentsInBag(uid: number, good: GiftItem) {
  const grade = gradeOfGift(good);
  const coupons = [...commodities.values()].filter(({ coupon }) => coupon?.type === "gift" && coupon.of === good.id);
  const whole = grade ? { ctype: "key" as const, cid: boxKeyCid(grade) } : { ctype: "gift" as const, cid: cidOfGift(good.id) };
  return [whole, ...coupons.map(({ cid }) => ({ ctype: "coupon" as const, cid }))]
    .map((stock) => ({ ...stock, num: countInBag(uid, stock.cid), coupon: requireCommodity(stock.cid).coupon }))
    .filter(({ num }) => num > 0);
}

/** What `total` gifts cost, if the giver pays with something from his bag. `use` takes it out; `off` is the coupon's discount. */
export function priceFor(giver: Account, good: GiftItem, total: number, { ctype }: PurchaseRequest) {
  const full = good.price * total;
  if (!ctype) return { price: full, off: 0, use() {} };
  const stock = giftPaymentsInBag(giver.uid, good).find((stock) => stock.ctype === ctype);
  if (!stock || (!stock.coupon && stock.num < total)) throw new Refusal("背包中的物品已用完，请重新选择");
  const { cid, coupon } = stock;
  if (!coupon) return { price: 0, off: 0, use: () => takeFromBag(giver.uid, cid, total) };
  const off = Math.min(full, coupon.off);
  return { price: full - off, off, use: () => spendCoupon(giver, cid) };
}

/** The gifts that the receiver gets: the prizes if it is a box, else the gift itself. */
export function drawGiftContents(good: GiftItem, count: number): Map<GiftItem, number> {
  const grade = gradeOfGift(good);
  return grade ? drawPrizes(grade, count) : new Map([[good, count]]);
}

const given = persistentMap<number, number>("given");
/** A giver gets a box and a piece each time he has spent this sum, in cents. The kinds take turns. */
const step = 5000;

/** How many things of each kind a giver gets while the number of his rewards grows from `from` to `to`. */
const inTurn = (kinds: readonly number[], from: number, to: number) =>
  kinds.map((cid, at): [number, number] => {
    const until = (turn: number) => Math.floor((turn - at) / kinds.length);
    return [cid, until(to) - until(from)];
  });

export function rewardSpending({ uid, simulated, boxes }: Account, cents: number) {
  if (simulated || !boxes || cents <= 0) return;
  const before = given.get(uid) ?? 0;
  given.set(uid, before + cents);
  const turns = [before, before + cents].map((sum) => Math.floor(sum / step)) as [number, number];
  const things = [...inTurn(boxGrades.map(boxCid), ...turns), ...inTurn(pieceCids, ...turns)].filter(([, num]) => num);
  if (things.length) grantRewards(uid, things);
}
