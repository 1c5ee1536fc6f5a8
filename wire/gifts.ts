import {
  enumOf,
  type FieldParser,
  id,
  number,
  optionalField,
  type RequestFieldsOf,
  type RequestSchema,
  type Serial,
  serial,
} from "./requestSchema";

/** How many boxes can be opened at once. */
export const maxBoxesAtOnce = 99;
/** The grades of boxes and their keys. */
export const boxGrades = ["copper", "silver", "gold"] as const;
export type BoxGrade = (typeof boxGrades)[number];

/** What in a bag can pay for a gift: the gift itself, the key of a box, a coupon. */
export const giftPaymentItems = ["gift", "key", "coupon"] as const;

/** The kinds of items in a bag. */
// biome-ignore format: a list to read
export const commodityTypes = ["gift", "defend", "radio-defend", "title", "exp", "coupon", "header", "mounts", "box", "key", "piece"] as const;

/** What coupons give a discount on. */
export const couponTypes = ["gift", "key", "defend", "radio-defend", "title"] as const;
export type CouponType = (typeof couponTypes)[number];

/** A gift in the shop, with the item in the buyer's bag that can pay for it. */
export interface GiftOffer extends CouponFacts {
  id: number;
  name: string;
  /** In whole coins. */
  price: number;
  /** 1: the gift's name is highlighted. */
  isnaming: number;
  /** The noble title that the gift belongs to, from 1 on, or 0. */
  title: number;
  /** The item in the buyer's bag that pays for the gift, how many there are, and its kind. 0: none. */
  cid: number;
  cnum: number;
  ctype: "" | (typeof giftPaymentItems)[number];
}

interface CouponFacts {
  /** The discount, in whole cents. */
  duction_money: number;
  /** 1: the coupon is for new accounts. It can be used with a payment, but with the balance only if `state` is 1. */
  only_newpay: number;
  state: number;
}

export interface KeyCoupon extends CouponFacts {
  id: Serial;
  num: number;
}

/** A kind of item in a user's bag. */
export interface BagEntry {
  id: Serial;
  cid: number;
  type: (typeof commodityTypes)[number];
  name: string;
  /** A path in the storage. */
  image: string;
  num: number;
  /** In whole cents. */
  price: number;
  /** How long the item is valid after its first use, in days; 0: for ever. */
  period: number;
  /** When the item expires, in seconds; 0: never. */
  period_end: number;
  used: number;
  in_use: number;
  /** 1: only renews a title that the user already has. */
  is_continue: number;
  /** The name of what the item can be used for. */
  ext_name: string;
  coupon_type: "" | CouponType;
  only_newpay: number;
  duction_money: number;
}

/** An item as the mall shows it. `dateline`: when it becomes usable, in seconds. */
export interface MallBagEntry extends BagEntry {
  dateline: number;
}

/** An item as the gift panel shows it, where it can be used. */
export interface GiftBagEntry extends BagEntry {
  /** How many of these items can be used at once. */
  maxNum: number;
  /** Only sent for boxes and keys: a picture of the best content, a key's price in whole coins, and how many the user has. */
  giftImage?: string;
  keyPrice?: number;
  boxNum?: number;
  keyNum?: number;
}

/** The contents of the bar below a selected piece. */
export interface PieceExchangeInfo {
  url: string;
  max_gift_image: string;
  maxNum: number;
  /** Users who have exchanged pieces lately, and what they got. */
  recent_gifts: { icon: string; name: string; cimage: string; time_text: string }[];
}

export const questions = () => {
  const held = { id: serial, num: number };
  /** The room in which the result is announced, or "null". */
  const room: FieldParser<number | "null"> = (sent) => (sent === "null" ? sent : id(sent));
  return {
    "room/giftConfig": {
      version: optionalField(number),
      type: optionalField(enumOf("room", "chat", "order")),
      display: optionalField(enumOf("chat", "order")),
    },
    "account/use": held,
    "account/header": { id: held.id, op: enumOf("on", "off") },
    /** `rid`: the room in which the prizes are announced. */
    "account/openbox": { type: enumOf(...boxGrades), num: number, rid: optionalField(number), version: optionalField(number) },
    /** Gives items to the friend `targetId`. */
    "account/present": { ...held, targetId: id },
    "match/exchange": { ...held, rid: room },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/giftConfig": GiftOffer[];
    "account/use": Nothing;
    "account/header": Nothing;
    "account/openbox": Nothing;
    "account/present": Nothing;
    /** Exchanges pieces for a gift. */
    "match/exchange": Nothing;
  }
  interface ReplyExtras {
    "room/giftConfig": {
      /** The balance in whole cents. `money_order` can only be spent on orders. */
      money: number;
      money_order: number;
      commodities: GiftBagEntry[];
      /** The user's coupons for keys, by the `cid` of the key. */
      keyCoupons: Record<number, KeyCoupon>;
      /** Gifts that are boxes, with a picture of the best possible content. */
      globalBox: { gid: number; image: string }[];
      globalPiece: PieceExchangeInfo;
    };
  }
}
