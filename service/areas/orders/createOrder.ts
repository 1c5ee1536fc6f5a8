import type { OrderGift, OrderPlace } from "../../../wire/orders";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isSilenced } from "../../world/accounts";
import { unixNow } from "../../world/clock";
import { persistentTimers } from "../../world/persistentTimers";
import { Refusal } from "../../world/Refusal";
import { findServiceOption, offeredSkillsOf, type ServiceOption } from "../companions/companionSkills";
import { takesOrders } from "../companions/offers";
import { announceOrderChange } from "./announceOrderChange";
import { isOpenState, orderDeadlines } from "./orderDeadlines";
import { findOrder, isSeenBy, type Order, ordersBetween, ordersOf, saveOrder } from "./orders";
import { tellPayment } from "./tellInChat";
import { transitionOrder } from "./transitionOrder";

/** A buyer's request for an order. The service computes the price. */
export interface OrderRequest {
  companion: number;
  way: number;
  num?: number;
  /** The start, in seconds. Missing: now. */
  begin?: number;
  desc?: string;
  place?: OrderPlace | null;
  /** Above 0: the order is paid with gifts, at the prices that the service knows. */
  version?: number;
  gifts?: OrderGift[];
  /** A present: complete as soon as it is paid. */
  isGiven?: boolean;
  /** The buyer's own unpaid order, which this one replaces. */
  again?: number;
}

const maxUnits = 99;
/** How far ahead an order may begin, in seconds. Its money is held until then. */
const maxAhead = 7 * 86_400;

/** An order of one unit that begins now, without any wishes. */
function blank(buyer: number, companion: number, { cid, type, price, free }: ServiceOption): Omit<Order, "id"> {
  const at = unixNow();
  return {
    buyer,
    companion,
    way: cid,
    type,
    num: 1,
    price,
    free,
    money: 0,
    isPaid: false,
    version: 0,
    gifts: [],
    begin: at,
    desc: "",
    place: null,
    state: "sent",
    reason: "",
    votes: {},
    at,
  };
}

const facts = ["way", "money", "num", "desc"] as const;
/** Whether two orders ask for the same. A start that has passed meanwhile counts as now. */
const isSame = (a: Order, b: Omit<Order, "id">) =>
  facts.every((fact) => a[fact] === b[fact]) && Math.max(a.begin, b.at) === b.begin;

const maxIdle = { withOne: 5, altogether: 15 };
const recent = 3600;
/** Limits unpaid and cancelled orders, because each new one sends the companion a notice. */
function checkEarnest(buyer: Account, companion: Account, at: number) {
  const isIdle = (order: Order) =>
    isSeenBy("companion", order) &&
    (!order.isPaid || order.state === "cancel") &&
    (isOpenState(order.state) || order.at > at - recent);
  const idle = ordersBetween(companion, buyer.uid).filter((order) => order.buyer === buyer.uid && isIdle(order));
  if (idle.length >= maxIdle.withOne) throw new Refusal("你给对方发了太多邀约，请先支付之前的，或稍后再试");
  const all = ordersOf(buyer, "buyer", maxIdle.altogether).filter(isIdle);
  if (all.length >= maxIdle.altogether) throw new Refusal("你发了太多邀约，请先支付之前的，或稍后再试");
}

/** How long to wait before the companion hears that an order is unpaid, in milliseconds. Most buyers pay within it. */
const patience = 30_000;
const unpaid = persistentTimers<number>("unpaidOrders", (id) => {
  const order = findOrder(id);
  if (order && !order.isPaid && isOpenState(order.state)) tellPayment(order);
});

/** Checks a request and computes its price. */
function orderFor(buyer: Account, companion: Account, way: ServiceOption, wish: OrderRequest): Omit<Order, "id"> {
  const { num = 1, version = 0, gifts = [], desc = "", place = null, isGiven = false } = wish;
  if (!Number.isInteger(num) || num < 1 || num > maxUnits) throw new Refusal("单数有误");
  const open = blank(buyer.uid, companion.uid, way);
  const begin = isGiven ? open.begin : Math.max(open.begin, Math.trunc(wish.begin ?? 0)); // a present has no start to wait for
  if (!(begin <= open.begin + maxAhead)) throw new Refusal("请选择近几天的时间");
  const price =
    version > 0
      ? { free: 0, money: gifts.reduce((sum, { price, num }) => sum + price * num, 0) }
      : { free: way.free, money: way.price * num - way.free };
  return { ...open, ...price, num, version, gifts, desc, place, begin, isGiven, isPaid: price.money === 0 };
}

/** Creates an order. The companion sees it at once if it is free or paid with gifts, else after the payment. */
export function createOrder(buyer: Account, wish: OrderRequest): Order {
  const companion = accounts.get(wish.companion);
  const way = companion && findServiceOption(companion, wish.way);
  if (!companion || companion === buyer || accountRelations.isEitherBlocked(buyer.uid, companion.uid))
    throw new Refusal("无法邀约对方");
  if (isSilenced(buyer)) throw new Refusal("你已被封禁，请联系APP管理员"); // the text of an order is like a message
  if (!way || !takesOrders(companion)) throw new Refusal("对方暂不提供这项服务");
  const wanted = orderFor(buyer, companion, way, wish);
  const known = findOrder(wish.again ?? 0);
  // An order that the companion can see must not become a present, because he may see that only once it is paid.
  const hides = wanted.isGiven && !known?.isGiven;
  const isMine = !hides && known?.buyer === buyer.uid && known.companion === companion.uid && isOpenState(known.state);
  // the buyer's page may not know yet that the order is paid or accepted
  if (isMine && (known.isPaid || (known.state !== "sent" && isSame(known, wanted)))) return known;
  const changed = isMine && known.state === "sent" ? known : undefined;
  const isNews = !changed || !isSeenBy("companion", changed);
  if (isNews && isSeenBy("companion", wanted)) checkEarnest(buyer, companion, wanted.at);
  if (isMine && !changed) transitionOrder("buyer", known, "cancel"); // a new order, as the companion accepted other terms
  const order = saveOrder({ ...wanted, ...(changed && { id: changed.id }) });
  orderDeadlines.watch(order);
  announceOrderChange(order, isNews);
  if (isNews && !order.isPaid && isSeenBy("companion", order)) unpaid.set(order.id, patience);
  return order;
}

/** Starts a short free trial: the companion asks the buyer whether it may begin. False if the companion offers no skill. */
export function offerTrial(companion: Account, buyer: number): boolean {
  const way = offeredSkillsOf(companion)[0]?.ways[0];
  if (!way) return false;
  const trial = { ...blank(buyer, companion.uid, way), price: 0, free: 0, lasts: 120_000 };
  transitionOrder("companion", saveOrder({ ...trial, state: "accept" }), "service_god");
  return true;
}
