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

/** What a buyer wants of a companion. The service alone says what it costs. */
export interface OrderRequest {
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
  /** It is complete as soon as it is paid. */
  isGiven?: boolean;
  /** His own order that he has not paid yet: this one takes its place. */
  again?: number;
}

const most = 99;
/** In seconds. Until an order begins nobody has to say anything, and its money is held. */
const furthest = 7 * 86_400;

/** What an order of nothing in particular is. */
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
/** What was to begin by now begins now. */
const isSame = (a: Order, b: Omit<Order, "id">) =>
  facts.every((fact) => a[fact] === b[fact]) && Math.max(a.begin, b.at) === b.begin;

const mostIdle = { withOne: 5, altogether: 15 };
const recent = 3600;
/** Each new order that a companion hears of is a notice to him. Nobody sends one after the other, to one or to all, only to leave them unpaid or take them back. */
function checkEarnest(buyer: Account, companion: Account, at: number) {
  const isIdle = (order: Order) =>
    isSeenBy("companion", order) &&
    (!order.isPaid || order.state === "cancel") &&
    (isOpenState(order.state) || order.at > at - recent);
  const idle = ordersBetween(companion, buyer.uid).filter((order) => order.buyer === buyer.uid && isIdle(order));
  if (idle.length >= mostIdle.withOne) throw new Refusal("你给对方发了太多邀约，请先支付之前的，或稍后再试");
  const all = ordersOf(buyer, "buyer", mostIdle.altogether).filter(isIdle);
  if (all.length >= mostIdle.altogether) throw new Refusal("你发了太多邀约，请先支付之前的，或稍后再试");
}

/** Most pay a moment after they have ordered: only who takes longer is told of as one who has not. In milliseconds. */
const patience = 30_000;
const unpaid = persistentTimers<number>("unpaidOrders", (id) => {
  const order = findOrder(id);
  if (order && !order.isPaid && isOpenState(order.state)) tellPayment(order);
});

/** What somebody wishes, with its price, if that can be ordered. */
function orderFor(buyer: Account, companion: Account, way: ServiceOption, wish: OrderRequest): Omit<Order, "id"> {
  const { num = 1, version = 0, gifts = [], desc = "", place = null, isGiven = false } = wish;
  if (!Number.isInteger(num) || num < 1 || num > most) throw new Refusal("单数有误");
  const open = blank(buyer.uid, companion.uid, way);
  const begin = isGiven ? open.begin : Math.max(open.begin, Math.trunc(wish.begin ?? 0)); // nobody waits for a present's service
  if (!(begin <= open.begin + furthest)) throw new Refusal("请选择近几天的时间");
  const price =
    version > 0
      ? { free: 0, money: gifts.reduce((sum, { price, num }) => sum + price * num, 0) }
      : { free: way.free, money: way.price * num - way.free };
  return { ...open, ...price, num, version, gifts, desc, place, begin, isGiven, isPaid: price.money === 0 };
}

/** One that waits for its money, or goes to the companion at once if it costs nothing. */
export function createOrder(buyer: Account, wish: OrderRequest): Order {
  const companion = accounts.get(wish.companion);
  const way = companion && findServiceOption(companion, wish.way);
  if (!companion || companion === buyer || accountRelations.isEitherBlocked(buyer.uid, companion.uid))
    throw new Refusal("无法邀约对方");
  if (isSilenced(buyer)) throw new Refusal("你已被封禁，请联系APP管理员"); // an order has words of its own
  if (!way || !takesOrders(companion)) throw new Refusal("对方暂不提供这项服务");
  const wanted = orderFor(buyer, companion, way, wish);
  const known = findOrder(wish.again ?? 0);
  const hides = wanted.isGiven && !known?.isGiven; // a present is a secret, and its companion may know of the order
  const isMine = !hides && known?.buyer === buyer.uid && known.companion === companion.uid && isOpenState(known.state);
  if (isMine && (known.isPaid || (known.state !== "sent" && isSame(known, wanted)))) return known; // he has not heard of it yet
  const changed = isMine && known.state === "sent" ? known : undefined;
  const isNews = !changed || !isSeenBy("companion", changed);
  if (isNews && isSeenBy("companion", wanted)) checkEarnest(buyer, companion, wanted.at);
  if (isMine && !changed) transitionOrder("buyer", known, "cancel"); // its companion has accepted something else
  const order = saveOrder({ ...wanted, ...(changed && { id: changed.id }) });
  orderDeadlines.watch(order);
  announceOrderChange(order, isNews);
  if (isNews && !order.isPaid && isSeenBy("companion", order)) unpaid.set(order.id, patience);
  return order;
}

/** A short round with a companion, which costs nothing. He asks whether it may begin; tells whether he offers any. */
export function offerTrial(companion: Account, buyer: number): boolean {
  const way = offeredSkillsOf(companion)[0]?.ways[0];
  if (!way) return false;
  const trial = { ...blank(buyer, companion.uid, way), price: 0, free: 0, lasts: 120_000 };
  transitionOrder("companion", saveOrder({ ...trial, state: "accept" }), "service_god");
  return true;
}
