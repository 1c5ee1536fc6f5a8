import { couponCoins } from "../../base/words/figures";
import type { BagItem } from "./BagItem";
import { R } from "./R";

/** What a coupon or card for a title is good for. */
export const titleCouponText = ({ renews, extName }: BagItem) =>
  R.string(renews ? "coupon_title_renew_desc" : "coupon_title_desc", extName);

/** What a coupon is good for. */
export function couponText(item: BagItem): string {
  const { couponType, extName, onlyNew, off } = item;
  const texts = {
    gift: R.string(onlyNew ? "coupon_gift_newpay_desc" : "coupon_gift_desc", extName),
    defend: R.string("coupon_defend_desc", extName),
    "radio-defend": R.string("coupon_radio_defend_desc", extName),
    title: titleCouponText(item),
    key: R.string(onlyNew ? "coupon_key_newpay_desc" : "coupon_key_desc", extName, Math.trunc(off / 100)),
  };
  return couponType ? texts[couponType] : "";
}

/** The coins that a coupon takes off. */
export const couponValueText = ({ off }: BagItem) => R.string("coupon_price", couponCoins(off));
