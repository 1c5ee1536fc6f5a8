import { type Account, accounts } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { addStatementEntry } from "./purse";

/** Money that a user has paid and that nobody has received yet, such as an order's price or a red envelope. */
interface Held {
  from: number;
  cents: number;
}

/** Money in escrow by its purpose, such as "order 17". */
const all = persistentMap<string, Held>("held");

/** Holds money for a purpose. Call it in a sale's `fulfill`, when the price is already off the balance. Later sums are added. */
export function holdInEscrow(what: string, from: Account, cents: number) {
  if (!Number.isSafeInteger(cents) || cents < 0) throw new Error(`Cannot hold ${cents} for ${what}`);
  if (!cents) return;
  const held = all.get(what) ?? all.add(what, { from: from.uid, cents: 0 });
  if (held.from !== from.uid) throw new Error(`Two people pay ${what}`);
  held.cents += cents;
}

/** Takes money out of escrow, at most what is there. */
function take(what: string, max = Number.POSITIVE_INFINITY): number {
  const held = all.get(what);
  if (!held || !(max > 0)) return 0;
  const cents = Math.min(held.cents, Math.floor(max));
  held.cents -= cents;
  if (!held.cents) all.delete(what);
  return cents;
}

/**
 * Pays held money to its receiver as income: all, or at most `max`. `type` is the kind of the bill. Returns the sum in cents.
 */
export function releaseEscrow(what: string, to: Account, subject: string, max?: number, type?: string): number {
  const cents = take(what, max);
  to.cash += cents;
  if (cents) addStatementEntry(to, "income", cents, subject, { ...(type && { type }), _in_c: cents });
  return cents;
}

/** Returns what is left in escrow to its payer. */
export function refundEscrow(what: string, subject: string): number {
  const payer = accounts.get(all.get(what)?.from ?? 0);
  const cents = payer ? take(what) : 0;
  if (!payer || !cents) return 0;
  payer.money += cents;
  addStatementEntry(payer, "back", cents, subject, { _in_a: cents });
  return cents;
}

export const moneyInEscrowOf = ({ uid }: Account) =>
  [...all.values()].reduce((sum, { from, cents }) => sum + (from === uid ? cents : 0), 0);

/** Whether some of the user's money may still come back to him. */
export const hasMoneyInEscrow = (me: Account) => moneyInEscrowOf(me) > 0;
