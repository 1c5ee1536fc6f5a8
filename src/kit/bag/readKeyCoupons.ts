import { toInt, toObject, toSerial } from "../../base/read";
import { isCouponUsable } from "./isCouponUsable";

/** The coupons for keys that can be used now, by the `cid` of the key. `off` in whole cents. */
export function readKeyCoupons(coupons: unknown) {
  const all = Object.entries(toObject(coupons)).map(([cid, coupon]) => [toInt(cid), toObject(coupon)] as const);
  const usable = all.filter(([, coupon]) => isCouponUsable(coupon));
  return new Map(usable.map(([cid, { id, duction_money }]) => [cid, { id: toSerial(id), off: toInt(duction_money) }]));
}
