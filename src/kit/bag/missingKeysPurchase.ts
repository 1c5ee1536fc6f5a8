import type { Purchases } from "../../../wire/purchases";
import type { Serial } from "../../../wire/requestSchema";
import type { Purchase } from "../../base/managers";
import { formerRequestName, requestName } from "../../base/requests/requestName";
import { type BagItem, boxGradeOf, boxKeyCid } from "./BagItem";
import { R } from "./R";

interface Lack {
  /** The box to open, or its key. */
  of: Pick<BagItem, "cid">;
  /** How many boxes are to be opened, and how many keys are missing for that. */
  count: number;
  keys: number;
  /** Price of one key, in whole cents. */
  price: number;
  coupon: { id: Serial; off: number } | undefined;
  /** The room in which the prizes are announced, or 0. Missing outside of the gift sheet. */
  rid?: number;
}

/** The purchase of the missing keys. The service then opens the boxes with them. */
export function missingKeysPurchase({ of, count, keys, price, coupon, rid }: Lack): Purchase {
  const type = boxGradeOf(of) ?? "gold";
  const bought = { num: keys, cid: boxKeyCid(of), price, type, opennum: count } satisfies Partial<Purchases["shop-buy"]>;
  const off = { coupon_id: BigInt(coupon?.id ?? 0), duction_money: coupon?.off ?? 0 };
  const params: Purchases["shop-buy"] = rid === undefined ? { ...bought, ...off } : { ...bought, rid, ...off, version: 1 };
  // the request's name has no count: a repeat may need fewer keys, as a lost request may have opened some boxes
  const about = [requestName`keys ${bought.cid}`, formerRequestName(`keys ${bought.cid} for ${count}`)];
  return { type: "shop-buy", money: price * keys, params, about };
}

/** Tells a user without boxes where they come from, as only keys are on sale. */
export const noBoxesText = () => R.string("no_enough_box");

/** Tells that a box cannot be opened, such as one of a kind that only later versions know. */
export const closedBoxText = () => R.string("cant_open_box_for_the_moment");

export const boxKeyName = (of: Pick<BagItem, "cid">) => R.string(`${boxGradeOf(of) ?? "gold"}_key`);
