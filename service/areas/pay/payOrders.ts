import { randomBytes } from "node:crypto";
import { appSockets } from "../../server/clientSockets";
import { type Account, accounts } from "../../world/accounts";
import { DiskTable, nextId, transaction } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { numberToSerial } from "../../world/serials";
import { creditDeposit, payFromPurse } from "./purse";
import { type PurchaseRequest, quoteAtShownPrice } from "./sales";

/** A payment by a payment app. */
interface PayOrder {
  id: number;
  uid: number;
  type: string;
  /** The buyer's request for the purchase. Its `money` is the price. */
  wish: PurchaseRequest;
  price: number;
  subject: string;
  state: "open" | "paid" | "cancelled";
  /** The payment's present key, which works once: first the token of the payment page, then the key to the cashier. */
  key: string;
  /** Why the purchase failed although the payment was complete. */
  missed?: string | undefined;
}

/** Payments by buyer. */
const orders = new DiskTable<PayOrder>("payOrders");

function change(order: PayOrder, to: Partial<PayOrder>) {
  orders.put({ ...order, ...to }, order.uid, order.id);
}

function newKey(order: PayOrder): string {
  const key = `${order.uid}.${order.id}.${randomBytes(18).toString("base64url")}`;
  change(order, { key });
  return key;
}

/** Finds the payment for the cashier's page, which may be reloaded. */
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

/** The sums that can be deposited, in cents. */
const refills = [3000, 5000, 10000, 20000, 50000, 100000, 200000, 500000, 1000000];

function priceOf(me: Account, type: string, wish: PurchaseRequest) {
  if (type !== "recharge") return quoteAtShownPrice(type, me, wish);
  const price = Number(wish.money);
  if (!refills.includes(price)) throw new Refusal("请选择充值金额");
  return { price, subject: "余额充值" };
}

const recent = 20;

/** The open payment for the same purchase, so that nobody pays it twice. */
const waiting = ({ uid }: Account, type: string, wish: PurchaseRequest) =>
  orders
    .before(uid, undefined, recent)
    .find((order) => order.state === "open" && order.type === type && JSON.stringify(order.wish) === JSON.stringify(wish));

function checkAge(me?: Account) {
  if (me?.minor) throw new Refusal("未成年人保护模式下不能充值");
}

/** Opens a payment or reuses the open one. `again`: the buyer's earlier payment. If that is paid, there is no new token. */
export function openPayOrder(me: Account, type: string, wish: PurchaseRequest, again: number): { id: number; token: string } {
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

/** Exchanges the payment page's token for a key to the cashier. Checks the youth mode again, as it may have begun since. */
export function cashierKeyFor(token: string): string {
  const order = take(token);
  checkAge(accounts.get(order.uid));
  return newKey(order);
}

/** The payment app reports that the buyer has paid or cancelled. */
export function settlePayment(key: string, pays: boolean) {
  const order = take(key);
  const me = accounts.get(order.uid);
  if (!me) return;
  change(order, { state: pays ? "paid" : "cancelled", key: "", missed: pays ? handOver(me, order) : undefined });
  tell(order);
}

/** Credits the payment to the balance and buys from there. If the purchase fails, the money stays in the balance. */
function handOver(me: Account, { type, wish, price, subject }: PayOrder): string | undefined {
  creditDeposit(me, price, type === "recharge" ? subject : `${subject}（支付）`);
  if (type === "recharge") return undefined;
  try {
    transaction(() => payFromPurse(me, quoteAtShownPrice(type, me, wish, true)));
    return undefined;
  } catch (error) {
    if (error instanceof Refusal) return error.message;
    throw error;
  }
}

const tell = ({ uid, id }: PayOrder) => appSockets.push(uid, "pay.complete", { pid: numberToSerial(id) });

// Tells a returning phone about its last payment, because it was disconnected while the payment app was in front.
appSockets.onReturn(({ uid }) => {
  const [last] = orders.before(uid, undefined, 1);
  if (last && last.state !== "open") tell(last);
});

/** Whether the user's own payment is complete. Refuses if it was cancelled, or if the purchase failed. */
export function pollPayOrder(me: Account, id: number): boolean {
  const order = orders.get(me.uid, id);
  if (!order) throw new Refusal("支付订单不存在", { final: true });
  if (order.state === "cancelled") throw new Refusal("支付已取消", { final: true });
  if (order.missed) throw new Refusal(`${order.missed}。款项已存入你的余额`, { final: true });
  return order.state === "paid";
}

/** Cancels an open payment. Returns whether it was paid before. */
export function cancelPayOrder(me: Account, id: number): boolean {
  const order = orders.get(me.uid, id);
  if (order?.state === "cancelled") return false; // a repeated request, as the first response may have been lost
  if (order?.state !== "open") return pollPayOrder(me, id);
  change(order, { state: "cancelled", key: "" });
  return false;
}

/** Cancels the open payment for a purchase that was paid from the balance. */
export function cancelSamePurchase(me: Account, type: string, wish: PurchaseRequest) {
  const order = waiting(me, type, wish);
  if (order) cancelPayOrder(me, order.id);
}
