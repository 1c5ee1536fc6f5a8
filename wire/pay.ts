import type { Money } from "./account";
import { type Asks, id, maybe, number, one, type QuestionsOf, type Reader, type Serial, serial, text } from "./questions";

/** A line of somebody's statement. */
export interface Bill {
  id: Serial;
  /** Its kind. The client has words for these. */
  op: "pay" | "consume" | "income" | "cash" | "cash-back" | "collect" | "give" | "back" | (string & {});
  /** In whole cents, always positive: the kind says which way it went. */
  money: number;
  subject: string;
  /** In seconds. */
  dateline: number;
  /** Details, such as from which of the sums it was taken. */
  _reason?: Record<string, string | number>;
}

/** Coins that the phone's store sells, by its `id`: it takes the price, keeps its share, and the rest reaches the balance. In whole cents. */
export const storeCoins = [
  { id: 1, price: 100, rest: 70 },
  { id: 2, price: 300, rest: 200 },
  { id: 8, price: 1200, rest: 800 },
  { id: 12, price: 1800, rest: 1200 },
  { id: 30, price: 4500, rest: 3000 },
  { id: 50, price: 7300, rest: 5000 },
  { id: 100, price: 14800, rest: 10000 },
];

export const packetTypes = ["income", "consume"] as const;

/** A red envelope whose money waits until one side settles it. "income": it was sent to the asker. */
export interface Packet {
  id: Serial;
  type: (typeof packetTypes)[number];
  money: number;
  uname: string;
  toname: string;
  dateline: number;
}

/** A sum: whole, and never less than nothing. */
export const cents: Reader<number> = (sent) => (/^\d{1,15}$/.test(sent) ? Number(sent) : undefined);

export const questions = () => {
  /** `money` is the price that the buyer saw. `params` say in JSON what it is for: what is cut off there is no JSON any more. */
  const purchase = { platform: text(20), type: text(50), money: cents, params: text(10_000) };
  /** Of the phone's store: it grows with all that was bought there. */
  const data = text(1_000_000);
  return {
    "account/money": { type: one("all", "cash", "package"), v: maybe(number), page: maybe(id) },
    "account/moneyLogRemove": { id: serial, dateline: number },
    "money/cancel": { id: serial },
    "money/confirm": { id: serial },
    /** In seconds: a midnight of the asker's own clock. */
    "order/ordersum": { start: number },
    "pay/create": purchase,
    /** `id`: the order that is to be paid once more. */
    "pay/token": { ...purchase, id: maybe(serial) },
    "pay/return": { id: serial },
    "pay/close": { id: serial },
    "pay./pay/iap": { data },
    "pay./pay/restoreIap": { data },
    "pay./pay/reportIapFailure": { code: text(40), message: text(400) },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./pushes" {
  interface Pushes {
    "pay.complete": { pid: Serial };
  }
}

declare module "./replies" {
  interface Replies {
    /** `type`: "all", "cash" for what was withdrawn, or "package" for red envelopes. */
    "account/money": (Bill | Packet)[];
    "account/moneyLogRemove": Nothing;
    /** Its receiver returns a red envelope, its sender completes it. */
    "money/cancel": Nothing;
    "money/confirm": Nothing;
    /** What completed orders brought, by day. */
    "order/ordersum": { date: number; income: number }[];
    "pay/create": { id: Serial };
    /** Opens the payment page once. Empty: the order that was named is paid. */
    "pay/token": string;
    "pay/return": Nothing;
    /** Gives up a payment. */
    "pay/close": Nothing;
    /** `data`: the receipt of the phone's store. These three stand on the host for payments. */
    "pay./pay/iap": Nothing;
    /** Of several receipts. Gives the words for the user. */
    "pay./pay/restoreIap": string;
    "pay./pay/reportIapFailure": Nothing;
  }
  interface Beside {
    /**
     * `cash_url`: the page for withdrawals where the app has none. `parent`: whom incomes may be handed to, uid 0 for nobody.
     * `more`: the list has a next page.
     */
    "account/money": Money & { cash_url: string; parent: { uid: number; name: string }; more: boolean };
    /** `known`: an earlier request with this word has paid it already. */
    "pay/create": { paied: boolean; known: boolean };
    /** The order that the payment is for: the same one for the same purchase, as long as that waits for its money. */
    "pay/token": { id: Serial };
    "pay/return": { paied: boolean };
    "pay/close": { paied: boolean };
    /** `ok`: how many are settled. `products`: what was credited only now. */
    "pay./pay/restoreIap": { ok: number; products: string[] };
  }
}
