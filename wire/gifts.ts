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
  /** What lies in the bag and pays for it: the gift itself, the key of a box, a coupon. 0: nothing. */
  cid: number;
  cnum: number;
  ctype: "" | "gift" | "key" | "coupon";
}

interface CouponFacts {
  /** What it takes off, in whole cents. */
  duction_money: number;
  /** 1: for accounts that have never paid. With `state` 0 it goes with a first payment, and not with the balance. */
  only_newpay: number;
  state: number;
}

export interface KeyCoupon extends CouponFacts {
  id: number;
  num: number;
}

/** One kind of thing in somebody's bag. */
export interface BagEntry {
  id: string;
  cid: number;
  type: string;
  name: string;
  /** A path in the storage. */
  image: string;
  num: number;
  /** So many can be used at once. */
  maxNum: number;
  /** In whole cents. */
  price: number;
  /** In days, before its first use; 0: for ever. */
  period: number;
  /** In seconds. Since when a coupon can be used, and when it ends; 0: never. */
  dateline: number;
  period_end: number;
  used: number;
  in_use: number;
  /** 1: serves only who has the title already. */
  is_continue: number;
  /** What it is good for. */
  ext_name: string;
  coupon_type: string;
  only_newpay: number;
  duction_money: number;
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

declare module "./replies" {
  interface Replies {
    /** `type`: "room", "chat" or "order". */
    "room/giftConfig": GiftOffer[];
    "account/use": Nothing;
    /** `op`: "on" or "off". */
    "account/header": Nothing;
    "account/openbox": Nothing;
    /** Gives something to the friend `targetId`. */
    "account/present": Nothing;
  }
  interface Beside {
    "room/giftConfig": {
      /** In whole cents, as what can only be spent on orders. */
      money: number;
      money_order: number;
      commodities: BagEntry[];
      /** By the key's cid. */
      keyCoupons: Record<number, KeyCoupon>;
      /** Gifts that are boxes, with the best that may come out. */
      globalBox: { gid: number; image: string }[];
      globalPiece: PieceSettings;
    };
  }
}
