import { guardPrices } from "../../../wire/guards";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { countInBag, spendCoupon, takeFromBag } from "../bag/bags";
import { type Commodity, commodities } from "../bag/commodities";
import { type GuardLevel, guardLevels } from "./guards";

export type GuardKind = keyof typeof guardPrices;

export function parseGuardLevel(number: unknown): GuardLevel {
  const level = guardLevels.find((level) => level === Number(number));
  if (!level) throw new Refusal("请选择守护类型");
  return level;
}

/** What in a user's bag pays for a guard: a card of the same price, or a coupon with a discount. */
export function guardPaymentInBag(uid: number, kind: GuardKind, level: GuardLevel) {
  const price = guardPrices[kind][level - 1];
  const fits = ({ type, price: worth, coupon }: Commodity) =>
    type === kind ? worth === price : coupon?.type === kind && coupon.of === level;
  return [...commodities.values()]
    .filter(fits)
    .map(({ cid, coupon }) => ({ cid, coupon, num: countInBag(uid, cid) }))
    .find(({ num }) => num > 0);
}

/**
 * The price with a thing (`cid`) from the bag, which `use` takes out. The guarded user earns a share of `worth`: a card counts
 * in full, a coupon's discount does not.
 */
export function priceOfGuard(me: Account, kind: GuardKind, level: GuardLevel, cid: unknown) {
  const full = guardPrices[kind][level - 1] ?? 0;
  if (!Number(cid)) return { worth: full, price: full, use() {} };
  const held = guardPaymentInBag(me.uid, kind, level);
  if (held?.cid !== Number(cid)) throw new Refusal("背包中的物品已用完，请重新选择");
  const { coupon } = held;
  if (!coupon) return { worth: full, price: 0, use: () => takeFromBag(me.uid, held.cid) };
  const price = Math.max(0, full - coupon.off);
  return { worth: price, price, use: () => spendCoupon(me, held.cid) };
}
