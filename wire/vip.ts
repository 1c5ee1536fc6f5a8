import type { KeyCoupon, MallBagEntry, PieceSettings } from "./gifts";
import { type Asks, id, maybe, number, type QuestionsOf } from "./questions";
import type { lucks } from "./ranks";

/** "ok": somebody holds a title. "end": he did, and may still renew it. */
export const titleStates = ["no", "ok", "end"] as const;
export const titleSales = ["first", "continue"] as const;
/** What lies in the bag and pays for a title: cards of it, or a coupon. */
export const titleStocks = ["title", "coupon"] as const;

/** A noble title for some months. Money in whole cents, times in seconds. */
export interface TitleOffer {
  id: number;
  /** From 1 to 5. */
  level: number;
  name: string;
  /** Before a coupon or a renewal takes something off. */
  price: number;
  /** Before a sale did. */
  org_price: number;
  /** What its buyer is given with it. */
  money: number;
  month: number;
  state: (typeof titleStates)[number];
  /** When it ends. */
  dateline: number;
  sales_type: "" | (typeof titleSales)[number];
  /** What its buyer holds for it. 0: nothing. */
  cid: number;
  cnum: number;
  ctype: "" | (typeof titleStocks)[number];
  duction_money: number;
  /** So many times faster his VIP level grows. */
  expacc: number;
}

/** The noble titles, from 1 on. */
export const titleNames = ["子爵", "伯爵", "公爵", "国王", "皇帝"];

/** From which title on somebody may hide. */
export const mayHide = { inRankings: 2, inRooms: 3 };

/** Whoever renews pays six tenths, and is given as much less. */
export const reduced = (amount: number, isHeld: boolean) => (isHeld ? Math.trunc((amount * 6) / 10) : amount);

/** What a title costs in the end, in whole coins. `off` is what a coupon takes off its price, both in cents. */
export const titlePrice = (price: number, off: number, isHeld: boolean) =>
  reduced(Math.max(0, Math.trunc(price / 100) - Math.trunc(off / 100)), isHeld);

/** Something that is sold, with the coupon that its buyer has for it. */
export interface ShopEntry {
  cid: number;
  name: string;
  /** A path in the storage. */
  image: string;
  /** In whole cents. */
  price: number;
  /** Its `cid` is that of what it is for. */
  coupon?: KeyCoupon & { cid: number; type: "coupon" };
}

/** All that the mall shows. */
export interface VipData {
  vip: number;
  /** In coins: where this level begins, and the next one. Equal on the highest. */
  vip_start: number;
  vip_end: number;
  /** Given away so far, and what is left to spend, in whole cents. */
  money: number;
  curmoney: number;
  commodities: MallBagEntry[];
  globalPiece: PieceSettings;
  shopCommodities: ShopEntry[];
  first: TitleOffer[];
  continue: TitleOffer[];
  sales: false | { end_time: number };
}

/** The newest luck of somebody with a box. */
export interface LuckyOne {
  icon: string;
  name: string;
  open_num: string;
  type: (typeof lucks)[number];
  cimage: string;
  cnum: number;
  time: string;
}

export const questions = () =>
  ({
    "account/vipnew": { version: maybe(number) },
    /** `cid`: a box, or its key. */
    "account/boxdetail": { cid: id },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/vipnew": VipData;
    /** The best that may come out now. */
    "account/boxdetail": { image: string; name: string };
  }
  interface Beside {
    "account/boxdetail": {
      /** So many boxes can be opened at once; how many there are, and how many keys. */
      maxNum: number;
      boxNum: number;
      keyNum: number;
      /** Until something else may come out. */
      next_refresh_seconds: number;
      screen: LuckyOne | undefined;
      /** By the key's cid. */
      coupons: Record<number, KeyCoupon>;
    };
  }
}
