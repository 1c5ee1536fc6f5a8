import type { KeyCoupon, MallBagEntry, PieceExchangeInfo } from "./gifts";
import type { luckyPrizeSources } from "./ranks";
import { id, number, optionalField, type RequestFieldsOf, type RequestSchema } from "./requestSchema";

/** Whether the user has a title. "end": it has expired, and can still be renewed. */
export const titleStates = ["no", "ok", "end"] as const;
export const titlePurchaseTypes = ["first", "continue"] as const;
/** What in a bag can pay for a title: title cards, or a coupon. */
export const titlePaymentItems = ["title", "coupon"] as const;

/** A noble title on sale, for some months. Money in whole cents, times in seconds. */
export interface TitleOffer {
  id: number;
  /** From 1 to 5. */
  level: number;
  name: string;
  /** The price before the discount of a coupon or a renewal. */
  price: number;
  /** The regular price, before a sale. */
  org_price: number;
  /** The money that the buyer gets with the title. */
  money: number;
  month: number;
  state: (typeof titleStates)[number];
  /** When the title ends. */
  dateline: number;
  sales_type: "" | (typeof titlePurchaseTypes)[number];
  /** The item in the buyer's bag that can pay for the title, how many there are, and its kind. 0: none. */
  cid: number;
  cnum: number;
  ctype: "" | (typeof titlePaymentItems)[number];
  duction_money: number;
  /** The factor by which the VIP level grows faster with this title. */
  expacc: number;
}

/** The names of the noble titles. The first belongs to level 1. */
export const titleNames = ["子爵", "伯爵", "公爵", "国王", "皇帝"];

/** The lowest title with which a user can hide. */
export const minTitleToHide = { inRankings: 2, inRooms: 3 };

/** The price, or the money that comes with a title: a renewal costs 60 %, and brings 60 %. */
export const renewalAmount = (amount: number, isHeld: boolean) => (isHeld ? Math.trunc((amount * 6) / 10) : amount);

/** The final price of a title, in whole coins. `off`: a coupon's discount; both arguments are in cents. */
export const titlePrice = (price: number, off: number, isHeld: boolean) =>
  renewalAmount(Math.max(0, Math.trunc(price / 100) - Math.trunc(off / 100)), isHeld);

/** An item on sale, with the buyer's coupon for it. */
export interface ShopEntry {
  cid: number;
  name: string;
  /** A path in the storage. */
  image: string;
  /** In whole cents. */
  price: number;
  /** The buyer's coupon for the item, with the item's `cid`. */
  coupon?: KeyCoupon & { cid: number; type: "coupon" };
}

/** The contents of the mall. */
export interface VipData {
  vip: number;
  /** In coins: where this level begins, and where the next one does. Equal on the highest level. */
  vip_start: number;
  vip_end: number;
  /** `money`: the sum that counts for the VIP level, spent money times `expacc`. `curmoney`: the balance. In whole cents. */
  money: number;
  curmoney: number;
  commodities: MallBagEntry[];
  globalPiece: PieceExchangeInfo;
  shopCommodities: ShopEntry[];
  first: TitleOffer[];
  continue: TitleOffer[];
  sales: false | { end_time: number };
}

/** The latest prize that a user got from a box. */
export interface LatestBoxPrize {
  icon: string;
  name: string;
  open_num: string;
  type: (typeof luckyPrizeSources)[number];
  cimage: string;
  cnum: number;
  time: string;
}

export const questions = () =>
  ({
    "account/vipnew": { version: optionalField(number) },
    /** `cid`: of a box or its key. */
    "account/boxdetail": { cid: id },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/vipnew": VipData;
    /** The best prize that the box can hold now. */
    "account/boxdetail": { image: string; name: string };
  }
  interface ReplyExtras {
    "account/boxdetail": {
      /** How many boxes can be opened at once, how many the user has, and how many keys. */
      maxNum: number;
      boxNum: number;
      keyNum: number;
      /** The time until the possible prizes change. */
      next_refresh_seconds: number;
      screen: LatestBoxPrize | undefined;
      /** The user's coupons for keys, by the `cid` of the key. */
      coupons: Record<number, KeyCoupon>;
    };
  }
}
