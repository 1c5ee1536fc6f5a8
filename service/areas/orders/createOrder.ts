import type { OrderGift, OrderPlace } from "../../../wire/orders";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { Refusal } from "../../world/Refusal";
import { relations } from "../../world/relations";
import { craftsOf, findWay, type Way } from "../companions/crafts";
import { takesOrders } from "../companions/offers";
import { hold } from "../pay/held";
import { sale } from "../pay/sales";
import { moveOrder, purseOf, watch } from "./moveOrder";
import { findOrder, isSeenBy, keepOrder, type Order } from "./orders";
import { tellOf } from "./tellOf";

/** What a buyer wants of a companion. The service alone says what it costs. */
export interface OrderWish {
  companion: number;
  way: number;
  num?: number;
  /** In seconds; now, if it names none. */
  begin?: number;
  desc?: string;
  place?: OrderPlace | null;
  /** Paid as gifts, with the prices that the service knows. */
  version?: number;
  gifts?: OrderGift[];
  /** His own order that nobody has paid yet: this one takes its place. */
  again?: number;
}

const most = 99;

/** What an order of nothing in particular is. */
function blank(buyer: number, companion: number, { cid, type, price, free }: Way): Omit<Order, "id"> {
  const at = Math.floor(now() / 1000);
  return {
    ...{ buyer, companion, way: cid, type, num: 1, price, free, money: 0, isPaid: false, version: 0, gifts: [] },
    ...{ begin: at, desc: "", place: null, state: "sent", reason: "", votes: {}, at },
  };
}

/** One that waits for its money, or goes to the companion at once if it costs nothing. */
export function createOrder(buyer: Account, wish: OrderWish): Order {
  const companion = accounts.get(wish.companion);
  const way = companion && findWay(companion, wish.way);
  if (!companion || companion === buyer || relations.isApart(buyer.uid, companion.uid)) throw new Refusal("无法邀约对方");
  if (!way || !takesOrders(companion)) throw new Refusal("对方暂不提供这项服务");
  const { num = 1, version = 0, gifts = [], desc = "", place = null } = wish;
  if (!Number.isInteger(num) || num < 1 || num > most) throw new Refusal("单数有误");
  const open = blank(buyer.uid, companion.uid, way);
  const begin = Math.max(open.begin, wish.begin ?? 0);
  const money = version > 0 ? gifts.reduce((sum, { price, num }) => sum + price * num, 0) : way.price * num - way.free;
  const known = findOrder(wish.again ?? 0);
  const isMine = known?.buyer === buyer.uid && known.companion === companion.uid && known.state === "sent" && !known.isPaid;
  const order = keepOrder({ ...open, ...(isMine && { id: known.id }), num, version, gifts, desc, place, begin, money });
  watch(order);
  tellOf(order);
  return order;
}

/** In a sale's `hand`: its money is held from now on. */
export function payOrder(buyer: Account, order: Order) {
  hold(purseOf(order), buyer, order.money);
  const paid = keepOrder({ ...order, isPaid: true });
  watch(paid);
  tellOf(paid, !isSeenBy("companion", order));
}

sale("order", (buyer, { id }) => {
  const order = findOrder(Number(id));
  if (order?.buyer !== buyer.uid) throw new Refusal("订单不存在");
  if (order.state !== "sent" || order.isPaid) throw new Refusal(order.isPaid ? "订单已支付" : "订单已失效");
  return { price: order.money, subject: `邀约${accounts.get(order.companion)?.name}`, hand: () => payOrder(buyer, order) };
});

/** A short round with a companion, which costs nothing. He asks whether it may begin; tells whether he offers any. */
export function offerTrial(companion: Account, buyer: number): boolean {
  const way = craftsOf(companion)[0]?.ways[0];
  if (!way) return false;
  const trial = { ...blank(buyer, companion.uid, way), price: 0, free: 0, lasts: 120_000 };
  moveOrder("companion", keepOrder({ ...trial, state: "accept" }), "service_god");
  return true;
}
