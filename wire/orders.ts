import {
  enumOf,
  flag,
  number,
  optionalField,
  type RequestFieldsOf,
  type RequestSchema,
  type Serial,
  serial,
  text,
} from "./requestSchema";
import type { ServiceType } from "./roomManage";

/**
 * The states of an order. It is `sent`, and the companion accepts or rejects it. He announces the
 * beginning (`service_god`), and the buyer agrees (`service_accept`), asks him to wait (`service_reject`),
 * or is silent, which counts as agreement (`service_time`). Then the order is completed, or the buyer asks
 * for a refund (`refund`). If that is refused (`refund_reject`) he can appeal (`appeal`).
 */
export type OrderState = OpenState | EndState;
/** The states that a step can lead to. */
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

/** The place where buyer and companion meet. */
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
  /** The price of one gift, in whole cents. */
  price: number;
  name: string;
}

/** The longest text of a rating, in characters. */
export const maxRatingLength = 50;
/** How many of the companion's strengths a buyer can name. */
export const maxPraises = 3;

export interface OrderRating {
  uid: string;
  /** The three scores, as "5,4,5". */
  nstardesc: string;
  desc: string;
  tags: string[];
}

/** An order as its buyer or its companion sees it. All sums in whole cents, all times in seconds. */
export interface OrderInfo {
  id: Serial;
  /** The buyer (`uid`) and the companion (`to`). */
  uid: string;
  to: string;
  /** The requesting user is the companion. */
  isGod: boolean;
  /** The service type that was ordered. */
  cid: string;
  state: OrderState;
  /** The state as text. */
  stype: string;
  /** 0: the order costs `price` times `num`, less `money_subsidy`. Above 0: it is paid as gifts. */
  version: string;
  ispay: string;
  /** 2: the service was done. An order that was sent as a present never reaches this. */
  iscomplete: string;
  /** The users who have rated the order. 0: nobody, 1: both, 2: the buyer, 3: the companion. */
  isvote: string;
  money: number;
  num: number;
  price: number;
  price_origin: string;
  money_subsidy: string;
  begin_time: string;
  desc: string;
  /** Why the order was cancelled or a refund was asked for: "reason:note". */
  cancelReason: string;
  /** What happens to the money automatically, and when, or how an appeal was decided. */
  outcome: string;
  addr: OrderPlace | null;
  votes: OrderRating[];
  _display: { pid: number; icon: string; pname: string; type: ServiceType };
  cateData: { cid: string; name: string; type: ServiceType; uint: string };
  /** The companion if the requesting user is the buyer, else the buyer. */
  toProfile: { uid: string; name: string; icon: string };
  _gift: OrderGift[];
  /** The strengths to choose from. Only sent for a rating. */
  tags?: string[];
}

/** The most important order between two people, for the bar above their chat. */
export interface ChatOrder
  extends Record<"to" | "uid" | "ispay" | "iscomplete" | "version" | "begin_time" | "num" | "money", string> {
  id: Serial;
  /** 1: the requesting user may rate the order. */
  vote: number;
  /** The companion may announce the beginning. */
  godsr: boolean;
  _gift: OrderGift[];
  skill: { icon: string; name: string; type: ServiceType };
}

/** A skill that can be ordered, with its service types. All sums in whole cents. */
export interface OfferedSkill {
  cid: number;
  name: string;
  _types: {
    /** The id of this service type, which an order names as `category`. */
    cid: number;
    type: ServiceType;
    /** The price of one unit. */
    price: number;
    /** The discount on each order, taken off once. */
    free: number;
    /** A unit price up to this one is marked as a special offer; 0 for none. */
    minPrice: number;
    uint: string;
  }[];
}

/** A created order. Its numbers are sent as texts. */
export interface CreatedOrder extends Record<"money" | "ispay", string> {
  id: Serial;
}

/** An order in a list. Sums in whole cents, `time` in seconds. It cost `money`, or with `version` 0 `price` times `num`. */
export interface OrderRow
  extends Record<"cid" | "ispay" | "num" | "price" | "state" | "stype" | "time" | "type" | "uint" | "pname", string> {
  id: Serial;
  oid: Serial;
  money: number;
  version: number;
  /** The companion's rating, from 1 to 5; 0 if not rated. */
  star: number;
  /** The companion if the requesting user is the buyer, else the buyer. */
  uid: string;
  uname: string;
  uicon: string;
}

export const questions = () => {
  const order = { oid: serial }; // comes from a link or a chat: the response says if there is no such order
  const place = { addrName: text(500), addressId: text(500), addrLocation: text(500), address: text(500) };
  /**
   * `category`: the service type. `orderId`: the buyer's own unpaid order, which this one updates. `version`: as in
   * `OrderInfo`.
   */
  const wish = {
    uid: number,
    category: number,
    num: number,
    unit: text(50),
    time: number,
    desc: text(500),
    orderId: optionalField(serial),
    giftId: optionalField(number),
    ...place,
    subsidy: number,
    order_account: number,
    version: optionalField(number),
  };
  const [, ...next] = orderStates; // no order returns to the first state
  return {
    "profile/getCertAllow": { uid: number, order_id: optionalField(serial), version: optionalField(number) },
    "order/create": wish,
    "order/send": wish,
    /** `screen`: the page that shows the order. */
    "order/info": { ...order, screen: optionalField(enumOf("detail", "pay", "evaluate")) },
    "order/getChatOrders": { type: enumOf("private", "group"), targetId: number, gid: number },
    "order/modState": { ...order, state: enumOf(...next), v: optionalField(number) },
    /** "refund" needs a `desc`, the other states a `reason`. */
    "order/cancel": {
      ...order,
      state: enumOf("cancel", "reject", "refund"),
      reason: optionalField(text(200)),
      desc: optionalField(text(200)),
    },
    /** `tags`: separated by commas. */
    "order/vote2": {
      ...order,
      star1: number,
      star2: number,
      star3: number,
      desc: text(500),
      anonymous: flag,
      tags: text(500),
    },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** The skills for which the user `uid` can be ordered. */
    "profile/getCertAllow": { uid: number; name: string; icon: string; skill: OfferedSkill[] };
    "order/create": CreatedOrder;
    /** Sends an order as a present. */
    "order/send": CreatedOrder;
    /** "order/orders" are those the user has sent, "order/record" those he has received. The newest comes first. */
    "order/orders": OrderRow[];
    "order/record": OrderRow[];
    "order/info": OrderInfo;
    /** `status` -1: there is no order, or nothing is left to do about it. */
    "order/getChatOrders": { status: number; state: OrderState | ""; data: ChatOrder | [] };
    "order/modState": { state: OrderState };
    /** Moves the order to a state that needs a reason. */
    "order/cancel": Nothing;
    /** Rates the order's companion, or its buyer if the companion sends this. */
    "order/vote2": Nothing;
  }
  interface ReplyExtras {
    "profile/getCertAllow": {
      /** The gifts that an order can be paid with. Prices are in whole coins, as texts. */
      gift: Record<"id" | "name" | "price", string>[];
      /** The user's own unpaid order that `order_id` names. */
      order: { cid: number; num: number; desc: string; begin_time: string; pointer: OrderPlace | null } | null;
      /** The buyer's balances, in whole cents. */
      money: { money: number; money_order: number };
      /** Above 0: a first order, which gets a discount. */
      subsidy: number;
      /** As in `OrderInfo`. */
      version: number;
    };
  }
}
