import { type Asks, flag, maybe, number, one, type QuestionsOf, type Serial, serial, text } from "./questions";
import type { ServiceType } from "./roomManage";

/**
 * How far an order is. It is `sent`, and its companion accepts or rejects it. He says that he begins (`service_god`), and its buyer agrees
 * (`service_accept`) or wants to wait (`service_reject`); who says nothing agrees (`service_time`). Then it is complete, or its buyer asks
 * for his money (`refund`), and where that is refused (`refund_reject`) the house decides (`appeal`).
 */
export type OrderState = OpenState | EndState;
/** Where a step leads. */
export type NextState = Exclude<OrderState, "sent">;

const openStates = [
  "sent",
  "accept",
  "service_god",
  "service_reject",
  "service_accept",
  "service_time",
  "refund",
  "refund_reject",
  "appeal",
] as const;
const endStates = ["cancel", "timeout", "reject", "refund_accept", "service_complete"] as const;
export const orderStates = [...openStates, ...endStates] as const;
export type OpenState = (typeof openStates)[number];
export type EndState = (typeof endStates)[number];

export type OrderSide = "buyer" | "companion";

/** Where two want to meet. */
export interface OrderPlace {
  id: string;
  name: string;
  address: string;
  /** Longitude and latitude. */
  location: string;
}

export interface OrderGift {
  gid: number;
  num: number;
  /** Of one, in whole cents. */
  price: number;
  name: string;
}

/** Of a rating, in characters. */
export const longestRating = 50;
/** So many of the companion's strengths may its buyer name. */
export const mostPraises = 3;

export interface OrderVote {
  uid: string;
  /** Three scores: "5,4,5". */
  nstardesc: string;
  desc: string;
  tags: string[];
}

/** An order as one of its two sides sees it. All sums in whole cents, all times in seconds. */
export interface OrderInfo {
  id: Serial;
  /** Who ordered, and who serves. */
  uid: string;
  to: string;
  /** The asker serves. */
  isGod: boolean;
  /** The way that was ordered. */
  cid: string;
  state: OrderState;
  /** The state in words. */
  stype: string;
  /** 0: `price` by `num`, less `money_subsidy`. Above 0: it is paid as gifts. */
  version: string;
  ispay: string;
  /** 2 once it is served, which a present never is. */
  iscomplete: string;
  /** Who has rated it. 0: nobody, 1: both, 2: its buyer, 3: its companion. */
  isvote: string;
  money: number;
  num: number;
  price: number;
  price_origin: string;
  money_subsidy: string;
  begin_time: string;
  desc: string;
  /** Why it was cancelled, or its buyer wants his money back: "reason:note". */
  cancelReason: string;
  /** What becomes of its money by itself, and when, or what the house has made of it. */
  outcome: string;
  addr: OrderPlace | null;
  votes: OrderVote[];
  _display: { pid: number; icon: string; pname: string; type: ServiceType };
  cateData: { cid: string; name: string; type: ServiceType; uint: string };
  /** The other side. */
  toProfile: { uid: string; name: string; icon: string };
  _gift: OrderGift[];
  /** What it can be praised for, when it is asked for to be rated. */
  tags?: string[];
}

/** The order between two people that matters most now, for the bar above their chat. Numbers are texts where the list of its words says so. */
export interface ChatOrder
  extends Record<"to" | "uid" | "ispay" | "iscomplete" | "version" | "begin_time" | "num" | "money", string> {
  id: Serial;
  /** 1: the asker may rate it. */
  vote: number;
  /** Its companion may say that he begins. */
  godsr: boolean;
  _gift: OrderGift[];
  skill: { icon: string; name: string; type: ServiceType };
}

/** A skill that can be ordered, with its ways. All sums in whole cents. */
export interface OfferedSkill {
  cid: number;
  name: string;
  _types: {
    /** Of this way: it is what an order names. */
    cid: number;
    type: ServiceType;
    /** Of one unit. */
    price: number;
    /** Taken off each order, once. */
    free: number;
    /** An offer is special when it costs no more than this; 0 for no such price. */
    minPrice: number;
    uint: string;
  }[];
}

/** A created order. All its words are texts. */
export interface CreatedOrder extends Record<"money" | "ispay", string> {
  id: Serial;
}

/** One of many orders. Sums in whole cents, `time` in seconds. It came to `money`, or with `version` 0 to `price` by `num`. */
export interface OrderRow
  extends Record<"cid" | "ispay" | "num" | "price" | "state" | "stype" | "time" | "type" | "uint" | "pname", string> {
  id: Serial;
  oid: Serial;
  money: number;
  version: number;
  /** How its companion was rated, from 1 to 5; 0 for not at all. */
  star: number;
  /** The other side. */
  uid: string;
  uname: string;
  uicon: string;
}

export const questions = () => {
  const order = { oid: serial }; // out of a link or a chat: the answer says that there is none
  const place = { addrName: text(500), addressId: text(500), addrLocation: text(500), address: text(500) };
  /** `category` is a way of his skill, `orderId` the asker's own order that he has not paid yet. `version` as in `OrderInfo`. */
  const wish = {
    uid: number,
    category: number,
    num: number,
    unit: text(50),
    time: number,
    desc: text(500),
    orderId: maybe(serial),
    giftId: maybe(number),
    ...place,
    subsidy: number,
    order_account: number,
    version: maybe(number),
  };
  const [, ...next] = orderStates; // none goes back to where all begin
  return {
    "profile/getCertAllow": { uid: number, order_id: maybe(serial), version: maybe(number) },
    "order/create": wish,
    "order/send": wish,
    /** `screen`: what it is for. */
    "order/info": { ...order, screen: maybe(one("detail", "pay", "evaluate")) },
    "order/getChatOrders": { type: one("private", "group"), targetId: number, gid: number },
    "order/modState": { ...order, state: one(...next), v: maybe(number) },
    /** Money is asked back with a `desc`, all else ends with a `reason`. */
    "order/cancel": { ...order, state: one("cancel", "reject", "refund"), reason: maybe(text(200)), desc: maybe(text(200)) },
    /** `tags` with commas. */
    "order/vote2": {
      ...order,
      star1: number,
      star2: number,
      star3: number,
      desc: text(500),
      anonymous: flag,
      tags: text(500),
    },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** Of `uid`: what can be ordered of him. */
    "profile/getCertAllow": { uid: number; name: string; icon: string; skill: OfferedSkill[] };
    "order/create": CreatedOrder;
    /** As a present. */
    "order/send": CreatedOrder;
    /** All that the asker sent, and all that he got, the newest first. */
    "order/orders": OrderRow[];
    "order/record": OrderRow[];
    "order/info": OrderInfo;
    /** `status` -1: there is none, or nothing is left to do about it. */
    "order/getChatOrders": { status: number; state: OrderState | ""; data: ChatOrder | [] };
    /** The state that the order has now. */
    "order/modState": { state: OrderState };
    /** Moves it to one of the states that want a reason. */
    "order/cancel": Nothing;
    /** Rates the other side. */
    "order/vote2": Nothing;
  }
  interface Beside {
    "profile/getCertAllow": {
      /** What an order can be paid with. Their prices are in whole coins, and texts like their ids. */
      gift: Record<"id" | "name" | "price", string>[];
      /** The asker's own order that `order_id` names and nobody has paid. */
      order: { cid: number; num: number; desc: string; begin_time: string; pointer: OrderPlace | null } | null;
      /** In whole cents. */
      money: { money: number; money_order: number };
      /** Above 0: it is a first order, and costs less. */
      subsidy: number;
      /** As in `OrderInfo`. */
      version: number;
    };
  }
}
