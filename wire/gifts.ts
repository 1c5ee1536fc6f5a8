/** What can be given, with what its buyer holds that pays for it. */
export interface GiftOffer {
  id: number;
  name: string;
  /** In whole coins. */
  price: number;
  /** 1: its giver names something after it. */
  isnaming: number;
  /** The rank that it belongs to, from 1 on. */
  title: number;
  /** The stock in the bag that pays for it, or 0. */
  cid: number;
  cnum: number;
  ctype: "" | "gift";
}

/** One kind of thing in somebody's bag. */
export interface BagEntry {
  id: string;
  cid: number;
  type: "gift";
  name: string;
  /** A path in the storage. */
  image: string;
  num: number;
  /** In whole cents. */
  price: number;
}

declare module "./replies" {
  interface Replies {
    "room/giftConfig": GiftOffer[];
  }
  interface Beside {
    /** The balance in whole cents, and the bag. */
    "room/giftConfig": { money: number; commodities: BagEntry[] };
  }
}
