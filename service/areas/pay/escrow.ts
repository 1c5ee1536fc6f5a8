import { type Account, accounts } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { bookMoney } from "./purse";

/** Paid by somebody, and nobody's yet: an order's price, what lies in a red envelope. */
interface Held {
  from: number;
  cents: number;
}

/** By what it is for: "order 17". */
const all = persistentMap<string, Held>("held");

/** Belongs into a sale's `hand`, where the price is off the balance already. What comes later for the same thing adds up. */
export function holdInEscrow(what: string, from: Account, cents: number) {
  if (!Number.isSafeInteger(cents) || cents < 0) throw new Error(`Cannot hold ${cents} for ${what}`);
  if (!cents) return;
  const held = all.get(what) ?? all.add(what, { from: from.uid, cents: 0 });
  if (held.from !== from.uid) throw new Error(`Two people pay ${what}`);
  held.cents += cents;
}

/** Never gives more than there is. */
function take(what: string, most = Number.POSITIVE_INFINITY): number {
  const held = all.get(what);
  if (!held || !(most > 0)) return 0;
  const cents = Math.min(held.cents, Math.floor(most));
  held.cents -= cents;
  if (!held.cents) all.delete(what);
  return cents;
}

/** All that is left or a part of it, as somebody's income. `type` is the kind of its bill; gives what it came to. */
export function releaseEscrow(what: string, to: Account, subject: string, most?: number, type?: string): number {
  const cents = take(what, most);
  to.cash += cents;
  if (cents) bookMoney(to, "income", cents, subject, { ...(type && { type }), _in_c: cents });
  return cents;
}

/** The rest goes back to who paid. */
export function refundEscrow(what: string, subject: string): number {
  const payer = accounts.get(all.get(what)?.from ?? 0);
  const cents = payer ? take(what) : 0;
  if (!payer || !cents) return 0;
  payer.money += cents;
  bookMoney(payer, "back", cents, subject, { _in_a: cents });
  return cents;
}

export const heldOf = ({ uid }: Account) =>
  [...all.values()].reduce((sum, { from, cents }) => sum + (from === uid ? cents : 0), 0);

/** Some of his money may still come back. */
export const hasHeld = (me: Account) => heldOf(me) > 0;
