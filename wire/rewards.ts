import type { BagEntry } from "./gifts";
import { type Asks, maybe, one, type QuestionsOf } from "./questions";

/** One thing out of a reward. Readers refuse a field of another type. */
export interface Reward {
  num: number;
  cid: number;
  type: BagEntry["type"];
  name: string;
  image: string;
  /** In whole cents, as text. */
  price: string;
  /** In days, "0" for ever. */
  period: string;
  coupon_type: string;
  ext_name: string;
  /** What a coupon takes off, in whole cents. */
  duction_money: string;
}

export interface Prize {
  cid: number;
  _num: number;
  type: string;
  name: string;
  image: string;
}

/** As what somebody is heard: he opened his room, began a broadcast, or receives guests in another's room. */
export const airRoles = ["owner", "radio", "reception"] as const;

/** Somebody whom the reader follows can be heard now. */
export interface OnAir {
  type: (typeof airRoles)[number];
  name: string;
  sex: number;
  rid: number;
}

export const questions = () =>
  ({
    /** "0": for new users, "1": for those who came back. Without it the asker only sees what there would be. */
    "account/newuserpackage": { pid: maybe(one("0", "1")) },
  }) satisfies Asks;

declare module "./pushes" {
  interface Pushes {
    "on.gift.reward": Reward[];
    /** What boxes have brought, thing by thing. */
    "on.box.open.result": {
      content: string;
      extra: {
        gift: Prize & { price: number };
        uid: number;
        to_uid: number;
        vip: number;
        vip_new: number;
        title: number;
        price: number;
        from: string;
        type: "box";
        uuid: string;
      };
    };
    /** What pieces have become. */
    "on.piece.exchange.result": { extra: { gifts: Prize[] } };
    /** Who was away for long can fetch a pack. */
    "on.Receive.Bag": object;
    "follow.onMic": OnAir;
    /** The local service has no reason for these two. */
    "on.piece.reward": Reward[];
    "on.reward.new": Reward[];
  }
}

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/newuserpackage": Reward[];
  }
}
