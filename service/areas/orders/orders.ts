import type { OrderGift, OrderPlace, OrderSide, OrderState } from "../../../wire/orders";
import type { ServiceType } from "../../../wire/roomManage";
import type { Account } from "../../world/accounts";
import { DiskTable, nextId } from "../../world/kept";
import { Refusal } from "../../world/Refusal";

/** All sums in whole cents. */
export interface Order {
  id: number;
  buyer: number;
  companion: number;
  /** The way that was ordered, and its kind. */
  way: number;
  type: ServiceType;
  num: number;
  /** Of one unit, and what is taken off the whole. */
  price: number;
  free: number;
  /** What is to be paid. */
  money: number;
  isPaid: boolean;
  /** Above 0: it is paid as gifts. */
  version: number;
  gifts: OrderGift[];
  /** When it is to begin, in seconds. */
  begin: number;
  desc: string;
  place: OrderPlace | null;
  state: OrderState;
  /** From where the house brought it here: nobody did, or it was called. */
  houseFrom?: OrderState | undefined;
  /** Why it did not go on. */
  reason: string;
  /** A present: it is complete as soon as it is paid. */
  isGiven?: boolean;
  /** In milliseconds: so long it is served, unless its buyer ends it. */
  lasts?: number;
  /** Who has rated it. */
  votes: { [Side in OrderSide]?: { stars: number[]; text: string; tags: string[]; anonymous?: boolean } };
  /** When it was sent, in seconds. */
  at: number;
}

const all = new DiskTable<Order>("orders");
/** Their numbers, by "buyer 5", "companion 6" and "5 and 6". */
const lists = new DiskTable<number>("orderLists");

const pairOf = (a: number, b: number) => `${Math.min(a, b)} and ${Math.max(a, b)}`;

/** A new one gets its number here. */
export function saveOrder(order: Omit<Order, "id"> & { id?: number }): Order {
  const kept = { ...order, id: order.id ?? nextId("order") };
  all.put(kept, kept.id);
  const { id, buyer, companion } = kept;
  if (!order.id)
    for (const list of [`buyer ${buyer}`, `companion ${companion}`, pairOf(buyer, companion)]) lists.put(id, list, id);
  return kept;
}

export const findOrder = (id: number): Order | undefined => all.get(id);

/** A companion hears of an order once it is paid, or wants no payment first. */
export const isSeenBy = (by: OrderSide, { isPaid, version, money, isGiven }: Omit<Order, "id">) =>
  by === "buyer" || isPaid || (!isGiven && (version > 0 || !money));

/** A present that was given up before it was paid stands nowhere: nobody waits for it. */
export const isListedFor = (by: OrderSide, order: Omit<Order, "id">) => isSeenBy(by, order) && (order.isPaid || !order.isGiven);

const companions: readonly OrderState[] = ["sent", "accept", "service_reject", "refund"];
/** An open order waits for the word of one side, or of the house. */
export const isTurnOf = (by: OrderSide, { state }: Order) =>
  state !== "appeal" && companions.includes(state) === (by === "companion");

export const sideOf = ({ uid }: Account, { buyer, companion }: Order): OrderSide | undefined =>
  uid === buyer ? "buyer" : uid === companion ? "companion" : undefined;

/** What one side may read of what was said. An order has one buyer: his words would name him, if he wanted to stay nameless. */
export const votesFor = (by: OrderSide, { votes }: Order) =>
  (["buyer", "companion"] as const).flatMap((side) => {
    const vote = votes[side];
    return vote && (side === by || !vote.anonymous) ? { side, ...vote } : [];
  });

/** For its two sides alone. */
export function orderOf(me: Account, id: number): { order: Order; by: OrderSide } {
  const order = Number.isSafeInteger(id) ? all.get(id) : undefined;
  const by = order && sideOf(me, order);
  if (!order || !by || !isSeenBy(by, order)) throw new Refusal("订单不存在");
  return { order, by };
}

/** Those that somebody sent or got, the newest first. */
export const ordersOf = ({ uid }: Account, by: OrderSide, most = 20): Order[] =>
  lists.before(`${by} ${uid}`, undefined, most).flatMap((id) => all.get(id) ?? []);

/** The last ones between two people that one of them finds in his lists, the newest first. */
export const ordersBetween = (me: Account, other: number): Order[] =>
  lists
    .before(pairOf(me.uid, other))
    .flatMap((id) => all.get(id) ?? [])
    .filter((order) => isListedFor(sideOf(me, order) ?? "buyer", order));
