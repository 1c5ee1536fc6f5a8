import { randomBytes } from "node:crypto";
import { appSockets } from "../../server/clientSockets";
import { type Account, accounts } from "../../world/accounts";
import { DiskTable, nextId, transaction } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { numberToSerial } from "../../world/serials";
import { creditDeposit, payFromPurse } from "./purse";
import { offerAsShown, type PurchaseRequest } from "./sales";

/** What is to be paid with a payment app. */
interface PayOrder {
  id: number;
  uid: number;
  type: string;
  /** Its `money` is the price. */
  wish: PurchaseRequest;
  price: number;
  subject: string;
  state: "open" | "paid" | "cancelled";
  /** Opens the payment page, which trades it for one that opens the cashier. Each works once, and outlives a restart. */
  key: string;
  /** Why it could not be handed over once it was paid. */
  missed?: string | undefined;
}

/** By their owner. */
const orders = new DiskTable<PayOrder>("payOrders");

function change(order: PayOrder, to: Partial<PayOrder>) {
  orders.put({ ...order, ...to }, order.uid, order.id);
}

function newKey(order: PayOrder): string {
  const key = `${order.uid}.${order.id}.${randomBytes(18).toString("base64url")}`;
  change(order, { key });
  return key;
}

/** For the cashier's own page, which may be looked at again. */
export function findPayOrder(key: string): PayOrder | undefined {
  const [uid = 0, id = 0] = /^\d+\.\d+\./.test(key) ? key.split(".").map(Number) : [];
  const order = orders.get(uid, id);
  return order?.key === key ? order : undefined;
}

function take(key: string): PayOrder {
  const order = findPayOrder(key);
  if (!order) throw new Refusal("支付链接已失效，请重新支付");
  return order;
}

/** All that can be paid in. */
const refills = [3000, 5000, 10000, 20000, 50000, 100000, 200000, 500000, 1000000];

function priceOf(me: Account, type: string, wish: PurchaseRequest) {
  if (type !== "recharge") return offerAsShown(type, me, wish);
  const price = Number(wish.money);
  if (!refills.includes(price)) throw new Refusal("请选择充值金额");
  return { price, subject: "余额充值" };
}

const recent = 20;

/** What waits for its money. Whoever wants the same again means this one, and cannot pay it twice. */
const waiting = ({ uid }: Account, type: string, wish: PurchaseRequest) =>
  orders
    .before(uid, undefined, recent)
    .find((order) => order.state === "open" && order.type === type && JSON.stringify(order.wish) === JSON.stringify(wish));

function checkAge(me?: Account) {
  if (me?.minor) throw new Refusal("未成年人保护模式下不能充值");
}

/** `again`: the order that the buyer has in his hands. Once that is paid, nothing is left to open. */
export function openOrder(me: Account, type: string, wish: PurchaseRequest, again: number): { id: number; token: string } {
  if (orders.get(me.uid, again)?.state === "paid") return { id: again, token: "" };
  checkAge(me);
  const { price, subject } = priceOf(me, type, wish);
  const paid = { ...wish, money: price };
  const order = waiting(me, type, paid) ?? {
    id: nextId("payOrder"),
    uid: me.uid,
    type,
    wish: paid,
    price,
    subject,
    state: "open" as const,
    key: "",
  };
  return { id: order.id, token: newKey(order) };
}

/** The payment page trades its token for what the cashier needs. The mode may have begun since. */
export function cashierKeyFor(token: string): string {
  const order = take(token);
  checkAge(accounts.get(order.uid));
  return newKey(order);
}

/** The money has come, or will not. */
export function settlePayment(key: string, pays: boolean) {
  const order = take(key);
  const me = accounts.get(order.uid);
  if (!me) return;
  change(order, { state: pays ? "paid" : "cancelled", key: "", missed: pays ? handOver(me, order) : undefined });
  tell(order);
}

/** The money goes through the balance, so that the sums always agree: what can no longer be had leaves it there. */
function handOver(me: Account, { type, wish, price, subject }: PayOrder): string | undefined {
  creditDeposit(me, price, type === "recharge" ? subject : `${subject}（支付）`);
  if (type === "recharge") return undefined;
  try {
    transaction(() => payFromPurse(me, offerAsShown(type, me, wish, true)));
    return undefined;
  } catch (error) {
    if (error instanceof Refusal) return error.message;
    throw error;
  }
}

const tell = ({ uid, id }: PayOrder) => appSockets.push(uid, "pay.complete", { pid: numberToSerial(id) });

// a phone drops its line while the payment app is in front
appSockets.onReturn(({ uid }) => {
  const [last] = orders.before(uid, undefined, 1);
  if (last && last.state !== "open") tell(last);
});

/** Tells whether it is paid. Nobody learns of another's orders. What is refused here will never be paid. */
export function isPayOrderPaid(me: Account, id: number): boolean {
  const order = orders.get(me.uid, id);
  if (!order) throw new Refusal("支付订单不存在", { final: true });
  if (order.state === "cancelled") throw new Refusal("支付已取消", { final: true });
  if (order.missed) throw new Refusal(`${order.missed}。已付的款项在您的余额中`, { final: true });
  return order.state === "paid";
}

/** Takes no money for it any more. Tells whether that came before. */
export function cancelPayOrder(me: Account, id: number): boolean {
  const order = orders.get(me.uid, id);
  if (order?.state === "cancelled") return false; // the first response may have been lost
  if (order?.state !== "open") return isPayOrderPaid(me, id);
  change(order, { state: "cancelled", key: "" });
  return false;
}

/** It was paid in another way. */
export function cancelSamePurchase(me: Account, type: string, wish: PurchaseRequest) {
  const order = waiting(me, type, wish);
  if (order) cancelPayOrder(me, order.id);
}
