import type { Money } from "../../../wire/account";
import type { Bill } from "../../../wire/pay";
import { checkOnce } from "../../server/once";
import { type Account, accountData, hasPhone, spend } from "../../world/accounts";
import { seconds } from "../../world/clock";
import { next, Shelf } from "../../world/kept";
import { presence } from "../../world/presence";
import { sendCommand } from "../chat/messages";
import type { Offer } from "./sales";

/** A hidden one is off his list, and still counts. */
export interface KeptBill extends Omit<Bill, "id"> {
  id: number;
  hidden?: boolean;
}
/** By their owner. */
export const bills = new Shelf<KeptBill>("bills");

export const moneyOf = (me: Account): Money => ({
  money: me.money,
  money_cash: me.cash,
  money_cash_b: me.charm,
  money_order: 0,
  money_debts: 0,
});

/** His phone shows what has changed in his account, wherever it stands. */
export function syncAccount(me: Account) {
  if (hasPhone(me.uid)) sendCommand(me.uid, "sync", { ...accountData(me), _money: moneyOf(me) });
}

/** Notes a change of somebody's money, in whole cents. */
export function bookMoney(me: Account, op: Bill["op"], money: number, subject: string, _reason?: Bill["_reason"]) {
  if (!Number.isSafeInteger(money)) throw new Error(`Cannot book ${money} for ${subject}`);
  const id = next("bill");
  const dateline = seconds();
  bills.put({ id, op, money, subject, dateline, ...(_reason && { _reason }) }, me.uid, id);
  syncAccount(me);
}

/** Takes the price off the balance and hands over, in one step or not at all. */
export function buy(me: Account, { price, subject, hand }: Offer) {
  checkOnce();
  spend(me, price);
  hand();
  presence.look(me.uid);
  if (price > 0) bookMoney(me, "consume", price, subject);
}

/** What was paid in from outside. */
export function refill(me: Account, cents: number, subject: string) {
  me.money += cents;
  me.paid += cents;
  bookMoney(me, "pay", cents, subject);
}

/** Of a gift's price its receiver may take out so much. */
export const usualShare = 0.5;

/** `off`: what a coupon has paid, in cents. It brings nobody anything, or newcomers' coupons could be turned into money. */
export interface Terms {
  share?: number;
  off?: number;
}

/** What gifts bring is charm; money comes from orders and red envelopes. */
export function earn(who: Account, { price, name }: { price: number; name: string }, count: number, terms: Terms = {}) {
  if (!hasPhone(who.uid)) return; // nobody takes it out, and each would be noted for ever
  const { share = usualShare, off = 0 } = terms;
  const cents = Math.floor((price * count - off) * share);
  if (cents <= 0) return;
  who.charm += cents;
  bookMoney(who, "income", cents, `收到礼物 ${name} x${count}`, { _in_c_b: cents });
}
