import type { Balances } from "../../../wire/account";
import type { StatementEntry } from "../../../wire/pay";
import { requireIdempotency } from "../../server/once";
import { type Account, accountData, isAppUser, spend } from "../../world/accounts";
import { unixNow } from "../../world/clock";
import { DiskTable, nextId } from "../../world/kept";
import { presence } from "../../world/presence";
import { sendCommand } from "../chat/messages";
import type { PurchaseQuote } from "./sales";

/** A bill of the statement. Hidden ones are off the list, but still count as income. */
export interface StoredBill extends Omit<StatementEntry, "id"> {
  id: number;
  hidden?: boolean;
}
/** Bills by account. */
export const bills = new DiskTable<StoredBill>("bills");

export const moneyOf = (me: Account): Balances => ({
  money: me.money,
  money_cash: me.cash,
  money_cash_b: me.charm,
  money_order: 0,
  money_debts: 0,
});

/** Sends the user's phone his account data and balance. */
export function syncAccount(me: Account) {
  if (isAppUser(me.uid)) sendCommand(me.uid, "sync", { ...accountData(me), _money: moneyOf(me) });
}

/** Adds a bill about a change of a user's money, in whole cents. */
export function addStatementEntry(
  me: Account,
  op: StatementEntry["op"],
  money: number,
  subject: string,
  _reason?: StatementEntry["_reason"],
) {
  if (!Number.isSafeInteger(money)) throw new Error(`Cannot book ${money} for ${subject}`);
  const id = nextId("bill");
  const dateline = unixNow();
  bills.put({ id, op, money, subject, dateline, ...(_reason && { _reason }) }, me.uid, id);
  syncAccount(me);
}

/** Pays from the balance and hands over what was bought, both or neither. */
export function payFromPurse(me: Account, { price, subject, fulfill }: PurchaseQuote) {
  requireIdempotency();
  spend(me, price);
  fulfill();
  presence.look(me.uid);
  if (price > 0) addStatementEntry(me, "consume", price, subject);
}

/** Credits money that was paid in from outside. */
export function creditDeposit(me: Account, cents: number, subject: string) {
  me.money += cents;
  me.paid += cents;
  addStatementEntry(me, "pay", cents, subject);
}

/** The part of a gift's price that its receiver earns. */
export const giftIncomeShare = 0.5;

/**
 * What a gift earns. `off` is a coupon's discount in cents, which earns nothing, or else coupons could be turned into money.
 */
export interface GiftIncomeTerms {
  share?: number;
  off?: number;
}

/** Credits what a gift earns. It counts as charm, apart from the cash of orders and red envelopes. */
export function creditGiftIncome(
  who: Account,
  { price, name }: { price: number; name: string },
  count: number,
  terms: GiftIncomeTerms = {},
) {
  if (!isAppUser(who.uid)) return; // simulated people never withdraw money, and their bills would only take up space
  const { share = giftIncomeShare, off = 0 } = terms;
  const cents = Math.floor((price * count - off) * share);
  if (cents <= 0) return;
  who.charm += cents;
  addStatementEntry(who, "income", cents, `收到礼物 ${name} x${count}`, { _in_c_b: cents });
}
