import type { BagEntry } from "./gifts";
import { enumOf, optionalField, type RequestFieldsOf, type RequestSchema } from "./requestSchema";

/** An item of a reward. Readers refuse fields of another type. */
export interface Reward {
  num: number;
  cid: number;
  type: BagEntry["type"];
  name: string;
  image: string;
  /** In whole cents. */
  price: string;
  /** How long the item is valid, in days; "0": for ever. */
  period: string;
  coupon_type: string;
  ext_name: string;
  /** A coupon's discount, in whole cents. */
  duction_money: string;
}

export interface Prize {
  cid: number;
  _num: number;
  type: string;
  name: string;
  image: string;
}

/**
 * Why a user can be heard: he opened his room ("owner"), began a
 * broadcast ("radio"), or hosts in another user's room ("reception").
 */
export const airRoles = ["owner", "radio", "reception"] as const;

/** Tells that a followed user can be heard in a room now. */
export interface OnAirNotice {
  type: (typeof airRoles)[number];
  name: string;
  sex: number;
  rid: number;
}

export const questions = () =>
  ({
    /** "0": for new users, "1": for returning users. Without `pid` nothing is collected, only shown. */
    "account/newuserpackage": { pid: optionalField(enumOf("0", "1")) },
  }) satisfies RequestSchema;

declare module "./pushes" {
  interface Pushes {
    "on.gift.reward": Reward[];
    /** The contents of opened boxes, one by one. */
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
    /** The gifts for exchanged pieces. */
    "on.piece.exchange.result": { extra: { gifts: Prize[] } };
    /** A user who returns after a long time can collect a gift pack. */
    "on.Receive.Bag": object;
    "follow.onMic": OnAirNotice;
    /** The local service never sends these two. */
    "on.piece.reward": Reward[];
    "on.reward.new": Reward[];
  }
}

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/newuserpackage": Reward[];
  }
}
