import type { Serial } from "../../../wire/requestSchema";
import type { Purchase } from "../../base/managers";
import { formerRequestName, requestName } from "../../base/requests/requestName";
import { type BagItem, boxKeyCid, gradeOf } from "./BagItem";
import { R } from "./R";

interface Lack {
  /** A box, or its key. */
  of: Pick<BagItem, "cid">;
  /** So many boxes are to be opened, and so many keys are missing. */
  count: number;
  keys: number;
  /** Of one key, in whole cents. */
  price: number;
  coupon: { id: Serial; off: number } | undefined;
  /** Where everybody may see what comes out, or 0. Missing outside of the gift sheet. */
  rid?: number;
}

/** The missing keys. The service opens the boxes with them. */
export function missingKeysPurchase({ of, count, keys, price, coupon, rid }: Lack): Purchase {
  const bought = { num: keys, cid: boxKeyCid(of), price, type: gradeOf(of) ?? "gold", opennum: count };
  const off = { coupon_id: BigInt(coupon?.id ?? 0), duction_money: coupon?.off ?? 0 };
  const params = rid === undefined ? { ...bought, ...off } : { ...bought, rid, ...off, version: 1 };
  const about = [requestName`keys ${bought.cid}`, formerRequestName(`keys ${bought.cid} for ${count}`)]; // a lost try has opened boxes: fewer are left
  return { type: "shop-buy", money: price * keys, params, about };
}

/** Keys are on sale, boxes are not: whoever lacks some learns where they come from. */
export const noBoxesText = () => R.string("no_enough_box");

export const boxKeyName = (of: Pick<BagItem, "cid">) => R.string(`${gradeOf(of) ?? "gold"}_key`);
