import type { BoxGrade } from "./gifts";
import type { Serial } from "./requestSchema";
import type { WolfRole } from "./wolf";

/** The thing in the buyer's bag that pays, or 0, and what a coupon takes off the price, in whole cents. */
type BagPayment = { cid: number; duction_money: number };
type GiftPurchase = BagPayment & { giftId: number; giftNum: number; ctype: string; version: number; num: number };
type OrderPurchase = { id: Serial; order_account: number; target_account: string };

/** The parameters of each kind of purchase, sent as JSON. A `bigint` is a long id, sent as a bare number. */
export interface Purchases {
  /** Gifts in a room, or a place as its host's guard. `uids`: the receivers, with commas. */
  package:
    | (GiftPurchase & { rid: number; uids: string; positions: string; position: number; price: number })
    | { rid: number; uids: string; positions: string; price: number; defend: number; cid: string; duction_money: string };
  "chat-gift": GiftPurchase & { to: number };
  /** A place as a user's guard. */
  defend: BagPayment & { defend: number; to: number };
  title: BagPayment & { tid: number; level: number; num: number; ctype: string };
  /** Things for the buyer's bag. `opennum`: how many boxes are opened with the keys that he buys. */
  "shop-buy": {
    num: number;
    cid: number;
    price: number;
    coupon_id: bigint;
    duction_money: number;
    type?: BoxGrade;
    opennum?: number;
    rid?: number;
    version?: number;
  };
  order: OrderPurchase;
  /** An order that the buyer gives to another user. */
  "order-send": OrderPurchase;
  /** Gifts for an order. */
  "order-more": { id: bigint; gid: number; num: number; order_account: number; target_account: string };
  /** A red envelope for a user. `confirm`: 1 if the buyer has to release the money. */
  "chat-package": { to: number; confirm: number };
  /** A red envelope for a family. */
  "group-package": { groupId: number; total: number; desc: string; type: string };
  "wolf-role": { rid: number; role: WolfRole };
  /** Coins for the buyer's balance. Only payment apps can pay for them. */
  recharge: { type: "recharge" };
}
export type PurchaseKind = keyof Purchases;

/** What is bought: a kind of purchase, with its parameters. */
export type PurchaseItem<Kind extends PurchaseKind = PurchaseKind> = {
  [One in Kind]: { type: One; params: Purchases[One] };
}[Kind];
