import { type Asks, id, maybe, number, one, type QuestionsOf, type Reader, type Serial, serial } from "./questions";

/** So many are opened at once. */
export const mostBoxes = 99;
/** Of boxes and their keys. */
export const grades = ["copper", "silver", "gold"] as const;
export type Grade = (typeof grades)[number];

/** What lies in a bag and pays for a gift: the gift itself, the key of a box, a coupon. */
export const giftStocks = ["gift", "key", "coupon"] as const;

/** Kinds of things that lie in bags. */
// biome-ignore format: a list to read
export const commodityTypes = ["gift", "defend", "radio-defend", "title", "exp", "coupon", "header", "mounts", "box", "key", "piece"] as const;

/** What coupons take something off. */
export const couponTypes = ["gift", "key", "defend", "radio-defend", "title"] as const;
export type CouponType = (typeof couponTypes)[number];

/** What can be given, with what its buyer holds that pays for it. */
export interface GiftOffer extends CouponFacts {
  id: number;
  name: string;
  /** In whole coins. */
  price: number;
  /** 1: its giver names something after it. */
  isnaming: number;
  /** The rank that it belongs to, from 1 on. */
  title: number;
  /** What its buyer holds for it. 0: nothing. */
  cid: number;
  cnum: number;
  ctype: "" | (typeof giftStocks)[number];
}

interface CouponFacts {
  /** What it takes off, in whole cents. */
  duction_money: number;
  /** 1: for accounts that have never paid. With `state` 0 it goes with a first payment, and not with the balance. */
  only_newpay: number;
  state: number;
}

export interface KeyCoupon extends CouponFacts {
  id: Serial;
  num: number;
}

/** One kind of thing in somebody's bag. */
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
  /** In days, before its first use; 0: for ever. */
  period: number;
  /** In seconds; 0: never. */
  period_end: number;
  used: number;
  in_use: number;
  /** 1: serves only who has the title already. */
  is_continue: number;
  /** What it is good for. */
  ext_name: string;
  coupon_type: "" | CouponType;
  only_newpay: number;
  duction_money: number;
}

/** The mall also shows since when a coupon can be used, in seconds. */
export interface MallBagEntry extends BagEntry {
  dateline: number;
}

/** Beside the gifts it is used. */
export interface GiftBagEntry extends BagEntry {
  /** So many can be used at once. */
  maxNum: number;
  /** Of boxes and keys: the best that may come out, the price of a key in whole coins, and what is there. */
  giftImage?: string;
  keyPrice?: number;
  boxNum?: number;
  keyNum?: number;
}

/** What the bar under a piece shows. */
export interface PieceSettings {
  url: string;
  max_gift_image: string;
  maxNum: number;
  /** Who has joined some lately, and what came of it. */
  recent_gifts: { icon: string; name: string; cimage: string; time_text: string }[];
}

export const questions = () => {
  const held = { id: serial, num: number };
  /** Where everybody may see what luck brings, or "null". */
  const room: Reader<number | "null"> = (sent) => (sent === "null" ? sent : id(sent));
  return {
    "room/giftConfig": {
      version: maybe(number),
      type: maybe(one("room", "chat", "order")),
      display: maybe(one("chat", "order")),
    },
    "account/use": held,
    "account/header": { id: held.id, op: one("on", "off") },
    /** `rid`: where everybody may see what comes out. */
    "account/openbox": { type: one(...grades), num: number, rid: maybe(number), version: maybe(number) },
    /** To the friend `targetId`. */
    "account/present": { ...held, targetId: id },
    "match/exchange": { ...held, rid: room },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/giftConfig": GiftOffer[];
    "account/use": Nothing;
    "account/header": Nothing;
    "account/openbox": Nothing;
    "account/present": Nothing;
    /** Joins pieces. */
    "match/exchange": Nothing;
  }
  interface Beside {
    "room/giftConfig": {
      /** In whole cents, as what can only be spent on orders. */
      money: number;
      money_order: number;
      commodities: GiftBagEntry[];
      /** By the key's cid. */
      keyCoupons: Record<number, KeyCoupon>;
      /** Gifts that are boxes, with the best that may come out. */
      globalBox: { gid: number; image: string }[];
      globalPiece: PieceSettings;
    };
  }
}
