import { toInt, toMap, toSerial } from "../../base/read";
import { isUsable } from "./isUsable";

/** What takes something off the price of keys now, in whole cents, by the key's cid. */
export function readKeyCoupons(coupons: unknown) {
  const all = Object.entries(toMap(coupons)).map(([cid, coupon]) => [toInt(cid), toMap(coupon)] as const);
  const usable = all.filter(([, coupon]) => isUsable(coupon));
  return new Map(usable.map(([cid, { id, duction_money }]) => [cid, { id: toSerial(id), off: toInt(duction_money) }]));
}
