import { guardPaymentItems } from "../../../wire/guards";
import { oneOf, toInt, toObject } from "../../base/read";
import { isCouponUsable } from "../bag/isCouponUsable";

/** An item of the user's bag that pays for a guard: a card in full, a coupon in part. */
export interface GuardVoucher {
  id: number;
  count: number;
  /** How much the voucher takes off, in whole cents. */
  off: number;
  isCoupon: boolean;
  /** Whether the voucher can be used with the balance. Some coupons need the account's first payment before. */
  isForBalance: boolean;
}

/** Reads the vouchers by the guard's level, without those that are used up. */
export function readGuardVouchers(sent: unknown): Map<number, GuardVoucher> {
  const held = Object.entries(toObject(sent)).map(([level, thing]): [number, GuardVoucher] => {
    const voucher = toObject(thing);
    const { id, num, duction_money, type } = voucher;
    const isCoupon = oneOf(guardPaymentItems, type) === "coupon";
    const isForBalance = isCouponUsable(voucher);
    return [toInt(level), { id: toInt(id), count: toInt(num), off: toInt(duction_money), isCoupon, isForBalance }];
  });
  return new Map(held.filter(([, { id, count }]) => id > 0 && count > 0));
}

/** What is left to pay for a guard, in whole cents. */
export function guardPriceWith(held: GuardVoucher | undefined, price: number): number {
  if (!held) return price;
  return held.isCoupon ? Math.max(0, price - held.off) : 0;
}
