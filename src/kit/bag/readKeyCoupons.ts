import { toInt, toObject, toSerial } from "../../base/read";
import { isCouponUsable } from "./isCouponUsable";

/** What takes something off the price of keys now, in whole cents, by the key's cid. */
export function readKeyCoupons(coupons: unknown) {
  const all = Object.entries(toObject(coupons)).map(([cid, coupon]) => [toInt(cid), toObject(coupon)] as const);
  const usable = all.filter(([, coupon]) => isCouponUsable(coupon));
  return new Map(usable.map(([cid, { id, duction_money }]) => [cid, { id: toSerial(id), off: toInt(duction_money) }]));
}
