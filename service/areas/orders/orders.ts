import type { OrderGift, OrderPlace, OrderSide, OrderState } from "../../../wire/orders";
import type { ServiceType } from "../../../wire/roomManage";
import type { Account } from "../../world/accounts";
import { DiskTable, nextId } from "../../world/kept";
import { Refusal } from "../../world/Refusal";

/** An order of a companion's service. All sums in whole cents. */
export interface Order {
  id: number;
  buyer: number;
  companion: number;
  /** The number and the kind of the ordered service. */
  way: number;
  type: ServiceType;
  num: number;
  /** The price of one unit, and the discount on the whole order. */
  price: number;
  free: number;
  /** The total to pay. */
  money: number;
  isPaid: boolean;
  /** Above 0: the order is paid with gifts. */
  version: number;
  gifts: OrderGift[];
  /** The start, in seconds. */
  begin: number;
  desc: string;
  place: OrderPlace | null;
  state: OrderState;
  /** The state in which the service took over, after a deadline or an appeal. */
  houseFrom?: OrderState | undefined;
  /** Why the order was cancelled, rejected or disputed. */
  reason: string;
  /** A present: complete as soon as it is paid. */
  isGiven?: boolean;
  /** How long the service lasts, in milliseconds, unless the buyer ends it earlier. */
  lasts?: number;
  votes: { [Side in OrderSide]?: { stars: number[]; text: string; tags: string[]; anonymous?: boolean } };
  /** When the order was created, in seconds. */
  at: number;
}

const all = new DiskTable<Order>("orders");
/** Order numbers by "buyer 5", "companion 6" and "5 and 6". */
const lists = new DiskTable<number>("orderLists");

const pairOf = (a: number, b: number) => `${Math.min(a, b)} and ${Math.max(a, b)}`;

/** Saves an order. A new one gets its number here. */
export function saveOrder(order: Omit<Order, "id"> & { id?: number }): Order {
  const kept = { ...order, id: order.id ?? nextId("order") };
  all.put(kept, kept.id);
  const { id, buyer, companion } = kept;
  if (!order.id)
    for (const list of [`buyer ${buyer}`, `companion ${companion}`, pairOf(buyer, companion)]) lists.put(id, list, id);
  return kept;
}

export const findOrder = (id: number): Order | undefined => all.get(id);

/** Whether a side may see an order. Companions see it once it is paid, or if payment is not needed first. */
export const isSeenBy = (by: OrderSide, { isPaid, version, money, isGiven }: Omit<Order, "id">) =>
  by === "buyer" || isPaid || (!isGiven && (version > 0 || !money));

/** Whether a side finds an order in its lists. Unpaid presents are in none, as nobody waits for them. */
export const isListedFor = (by: OrderSide, order: Omit<Order, "id">) => isSeenBy(by, order) && (order.isPaid || !order.isGiven);

const companions: readonly OrderState[] = ["sent", "accept", "service_reject", "refund"];
/** Whether this side has to act next. In an appeal the service decides. */
export const mustActOnOrder = (by: OrderSide, { state }: Order) =>
  state !== "appeal" && companions.includes(state) === (by === "companion");

export const sideOf = ({ uid }: Account, { buyer, companion }: Order): OrderSide | undefined =>
  uid === buyer ? "buyer" : uid === companion ? "companion" : undefined;

/** The ratings that one side may read. An anonymous one is hidden from the other side, which would know who wrote it. */
export const readableRatings = (by: OrderSide, { votes }: Order) =>
  (["buyer", "companion"] as const).flatMap((side) => {
    const vote = votes[side];
    return vote && (side === by || !vote.anonymous) ? { side, ...vote } : [];
  });

/** Finds an order, for its two sides only. */
export function requireOrder(me: Account, id: number): { order: Order; by: OrderSide } {
  const order = Number.isSafeInteger(id) ? all.get(id) : undefined;
  const by = order && sideOf(me, order);
  if (!order || !by || !isSeenBy(by, order)) throw new Refusal("订单不存在");
  return { order, by };
}

/** The orders that an account sent or received, the newest first. */
export const ordersOf = ({ uid }: Account, by: OrderSide, max = 20): Order[] =>
  lists.before(`${by} ${uid}`, undefined, max).flatMap((id) => all.get(id) ?? []);

/** The latest orders between two users that `me` also finds in his lists, the newest first. */
export const ordersBetween = (me: Account, other: number): Order[] =>
  lists
    .before(pairOf(me.uid, other))
    .flatMap((id) => all.get(id) ?? [])
    .filter((order) => isListedFor(sideOf(me, order) ?? "buyer", order));
