/*
 * Loads the VIP page's data and turns the service's loosely typed reply into plain numbers, texts
 * and flags. `loadMall` asks, and `readMall` hands the parts of the reply to the small readers
 * above it. The exported types are derived from those readers, so a changed field changes its type
 * too.
 */
import { commodityTypes } from "../../../wire/gifts";
import type { UnknownFields } from "../../../wire/replies";
import {
  type TitleOffer as SentTitle,
  type ShopEntry,
  titlePaymentItems,
  titlePurchaseTypes,
  titleStates,
  type VipData,
} from "../../../wire/vip";
import { oneOf, toBool, toDouble, toInt, toItems, toObject, toSerial, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { readBagItem } from "../../kit/bag/BagItem";
import { isCouponUsable } from "../../kit/bag/isCouponUsable";

export type Mall = ReturnType<typeof readMall>;
export type ShopItem = ReturnType<typeof readGood>;
export type TitleOffer = ReturnType<typeof readTitle>;

/**
 * A coupon without an id counts as none. The count is shown just for a coupon that has a `cid` and
 * the type "coupon": a `num` of 5 gives "5", and 120 gives "99+". For others the badge stays
 * empty, while `off` and `isUsable` are still read.
 */
function readCoupon(sent: unknown) {
  const coupon = toObject(sent);
  const [id, count] = [toSerial(coupon.id), toInt(coupon.num)];
  if (!id) return undefined;
  const isCounted = toInt(coupon.cid) > 0 && oneOf(commodityTypes, coupon.type) === "coupon";
  const badge = isCounted ? (count > 99 ? "99+" : `${count}`) : "";
  return { id, badge, off: toInt(coupon.duction_money), isUsable: isCouponUsable(coupon) };
}

const readGood = (entry: UnknownFields<ShopEntry>) => ({
  cid: toInt(entry.cid),
  name: toText(entry.name),
  image: toText(entry.image),
  price: toInt(entry.price),
  coupon: readCoupon(entry.coupon),
});

/**
 * A state other than "no" and "ok" makes a title held but not in force. `off` stays 0 without a
 * positive `cid`, even if the reply names an amount.
 */
const readTitle = (offer: UnknownFields<SentTitle>) => ({
  id: toInt(offer.id),
  level: toInt(offer.level),
  name: toText(offer.name),
  price: toInt(offer.price),
  fullPrice: toInt(offer.org_price),
  bonus: toInt(offer.money),
  months: toInt(offer.month),
  /** Whether the user has this title, or had it until recently. */
  isHeld: oneOf(titleStates, offer.state) !== "no",
  isInForce: oneOf(titleStates, offer.state) === "ok",
  end: toInt(offer.dateline),
  renewsInSale: oneOf(titlePurchaseTypes, offer.sales_type) === "continue",
  cid: toInt(offer.cid),
  count: toInt(offer.cnum),
  countType: oneOf(titlePaymentItems, offer.ctype),
  /** What a coupon takes off, in cents. */
  off: toInt(offer.cid) > 0 ? toInt(offer.duction_money) : 0,
  speed: toDouble(offer.expacc),
});

/** The end of a sale; 0 if the service does not tell it. Undefined without a sale. */
function readSale(sent: unknown) {
  const end = toInt(toObject(sent).end_time);
  // A plain `true` has no `end_time`, so it gives an `end` of 0 and is still a sale; `false` and
  // an empty array give undefined.
  return end > 0 || toBool(sent) ? { end } : undefined;
}

/**
 * First purchases and renewals come as separate lists with the same fields, so one reader serves
 * both.
 */
const readMall = (sent: UnknownFields<VipData>) => ({
  level: toInt(sent.vip),
  start: toInt(sent.vip_start),
  next: toInt(sent.vip_end),
  given: toInt(sent.money),
  balance: toInt(sent.curmoney),
  bag: toItems(sent.commodities, readBagItem),
  pieces: toObject(sent.globalPiece),
  goods: toItems(sent.shopCommodities, readGood),
  first: toItems(sent.first, readTitle),
  renewals: toItems(sent.continue, readTitle),
  sale: readSale(sent.sales),
});

export const loadMall = async (signal: AbortSignal): Promise<Mall> =>
  readMall(toObject(await ask("account/vipnew", { query: { version: 6 }, signal })));
