import { randomBytes } from "node:crypto";
import { appWires } from "../../server/push";
import { type Account, accounts } from "../accounts";
import { kept, next, whole } from "../kept";
import { Refusal } from "../Refusal";
import { buy, refill } from "./purse";
import { offerOf, type Wish } from "./sales";

/** What is to be paid with a payment app. */
interface PayOrder {
  id: number;
  uid: number;
  type: string;
  wish: Wish;
  price: number;
  subject: string;
  state: "open" | "paid" | "cancelled";
}

const orders = kept<number, PayOrder>("payOrders");

/** A key opens one order once. None outlives the service: whoever holds an old one pays anew. */
const keys = { page: new Map<string, number>(), cashier: new Map<string, number>() };

function keyFor(place: keyof typeof keys, id: number): string {
  const key = randomBytes(18).toString("base64url");
  keys[place].set(key, id);
  return key;
}

function take(place: keyof typeof keys, key: string): PayOrder {
  const order = orders.get(keys[place].get(key) ?? 0);
  keys[place].delete(key);
  if (!order) throw new Refusal("支付链接已失效，请重新支付");
  return order;
}

/** All that can be paid in. */
export const refills = [3000, 5000, 10000, 20000, 50000, 100000, 200000, 500000, 1000000];

export function openOrder(me: Account, type: string, wish: Wish): { id: number; token: string } {
  const cents = Number(wish.money);
  if (type === "recharge" && !refills.includes(cents)) throw new Refusal("请选择充值金额");
  const { price, subject } = type === "recharge" ? { price: cents, subject: "余额充值" } : offerOf(type, me, wish);
  const id = next("payOrder");
  orders.set(id, { id, uid: me.uid, type, wish, price, subject, state: "open" });
  return { id, token: keyFor("page", id) };
}

/** The payment page trades its token for what the cashier needs. */
export function toCashier(token: string): string {
  return keyFor("cashier", take("page", token).id);
}

/** For the cashier's own page, which may be looked at again. */
export const lookAt = (key: string) => orders.get(keys.cashier.get(key) ?? 0);

/**
 * The money has come, or will not. It goes through the balance, so that the sums always agree:
 * what can no longer be had leaves it there.
 */
export function settle(key: string, pays: boolean) {
  const order = take("cashier", key);
  const me = accounts.get(order.uid);
  if (!me || order.state !== "open") return;
  order.state = pays ? "paid" : "cancelled";
  if (!pays) return;
  refill(me, order.price, order.type === "recharge" ? order.subject : `${order.subject}（支付）`);
  if (order.type !== "recharge") {
    try {
      whole(() => buy(me, offerOf(order.type, me, order.wish)));
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
    }
  }
  appWires.push(me.uid, "pay.complete", { pid: order.id });
}

/** Tells whether it is paid. Nobody learns of another's orders. */
export function isPaid(me: Account, id: number): boolean {
  const order = orders.get(id);
  if (order?.uid !== me.uid) throw new Refusal("支付订单不存在");
  if (order.state === "cancelled") throw new Refusal("支付已取消");
  return order.state === "paid";
}
