/*
 * Answers the call that fills the gift sheet: the offers in their order, and beside them the
 * user's money, bag, key coupons and piece exchange. An offer also names what in the bag can pay
 * for it. For an order, boxes are left out and no offer names such a payment. Two control commands
 * fill and list a bag.
 */
import type { GiftOffer, KeyCoupon, PieceExchangeInfo } from "../../../wire/gifts";
import { api, ReplyWithExtras } from "../../server/api";
import { registerCommand } from "../../server/control";
import type { Account } from "../../world/accounts";
import { numberToSerial } from "../../world/serials";
import { bagOf, countInBag, putInBag, requireCommodity } from "../bag/bags";
import { pieceCids } from "../bag/commodities";
import { type GiftItem, giftsOfKind } from "../bag/giftCatalog";
import { moneyOf } from "../pay/purse";
import { giftBagOf } from "./bagApi";
import { giftPaymentsInBag } from "./gifts";
import { latestWinner } from "./latestWinner";
import { bestPrizeOf, gradeOfGift } from "./luck";

const boxes = giftsOfKind("box");
/** The gift sheet's order. The first one is selected, so it is a cheap one. */
const gifts = giftsOfKind("gift").toSpliced(3, 0, ...boxes);

const naming = [12];
/**
 * From a gift's id to the `title` in its offer; gifts that aren't listed get 0.
 */
const ranks: Record<number, number> = { 11: 3 };

/**
 * Without a coupon the first two fields are 0. `state` is about the user, not the coupon: it is 1
 * once he has paid something.
 */
const couponFacts = ({ paid }: Account, coupon: { off: number; onlyNew: boolean } | undefined) => ({
  duction_money: coupon?.off ?? 0,
  only_newpay: Number(coupon?.onlyNew ?? false),
  state: Number(paid > 0),
});

function offerOf(me: Account, good: GiftItem, isForOrder: boolean): GiftOffer {
  const stocks = isForOrder ? [] : giftPaymentsInBag(me.uid, good); // orders are paid with money, which the companion gets
  // Only the first payment is offered, and `giftPaymentsInBag` puts the gift itself or the key
  // before coupons. With 2 of the gift and a coupon, `ctype` is "gift" and `cnum` is 2; with
  // nothing in the bag the defaults apply.
  const { cid = 0, num = 0, ctype = "", coupon } = stocks[0] ?? {};
  // Prices are kept in cents and sent divided by 100, so 5200 goes out as 52.
  return {
    id: good.id,
    name: good.name,
    price: good.price / 100,
    isnaming: Number(naming.includes(good.id)),
    title: ranks[good.id] ?? 0,
    cid,
    cnum: num,
    ctype,
    ...couponFacts(me, coupon),
  };
}

/** The user's coupons for keys, by the cid of the key. */
export const keyCouponsOf = (me: Account): Record<number, KeyCoupon> =>
  Object.fromEntries(
    bagOf(me.uid).flatMap(({ id, cid, num }) => {
      const { coupon } = requireCommodity(cid);
      // Other things give an empty list, which `flatMap` drops. If two stacks are for the same
      // key, the later one in the bag replaces the earlier.
      return coupon?.type === "key" ? [[coupon.of, { id: numberToSerial(id), num, ...couponFacts(me, coupon) }]] : [];
    }),
  );

/** Which gifts pieces can become, and how many full sets the user has. */
export function pieceSettings({ uid }: Account, origin: string): PieceExchangeInfo {
  const luck = latestWinner("piece");
  // An exchange takes one piece of each kind, so the scarcest kind sets `maxNum`: with 4, 2 and 7
  // pieces it is 2.
  return {
    url: `${origin.replace("//api.", "//pc.")}/help/pieces`,
    max_gift_image: `static/gift/${bestPrizeOf("silver")}.png`,
    maxNum: Math.min(...pieceCids.map((cid) => countInBag(uid, cid))),
    recent_gifts: luck ? [{ icon: luck.icon, name: luck.name, cimage: luck.cimage, time_text: luck.time }] : [],
  };
}

api("room/giftConfig", ({ me, form, origin }) => {
  const isForOrder = form.type === "order";
  const offers = gifts.filter(({ kind }) => !isForOrder || kind === "gift").map((good) => offerOf(me, good, isForOrder));
  const { money, money_order } = moneyOf(me);
  const globalBox = boxes.map((good) => ({
    gid: good.id,
    image: `static/gift/${bestPrizeOf(gradeOfGift(good) ?? "copper")}.png`,
  }));
  const bag = { commodities: giftBagOf(me), keyCoupons: keyCouponsOf(me), globalPiece: pieceSettings(me, origin) };
  return new ReplyWithExtras(offers, { money, money_order, globalBox, ...bag });
});

/**
 * Merges the two commands into the `Commands` interface of the control module.
 */
declare module "../../server/control" {
  interface Commands {
    /** Puts a thing into a user's bag. */
    put(args: { uid: number; cid: number; number?: number }): void;
    bag(args: { uid: number }): { name: string; num: number }[];
  }
}

registerCommand("put", ({ uid, cid, number }) => putInBag(uid, cid, number));
registerCommand("bag", ({ uid }) => bagOf(uid).map(({ cid, num }) => ({ name: requireCommodity(cid).name, num })));
