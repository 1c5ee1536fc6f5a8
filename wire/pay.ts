import type { Balances } from "./account";
import {
  enumOf,
  type FieldParser,
  id,
  number,
  optionalField,
  type RequestFieldsOf,
  type RequestSchema,
  type Serial,
  serial,
  text,
} from "./requestSchema";

/** An entry of a user's statement. */
export interface StatementEntry {
  id: Serial;
  /** The entry's kind. The client has names for these; any other is possible. */
  op: "pay" | "consume" | "income" | "cash" | "cash-back" | "collect" | "give" | "back" | (string & {});
  /** In whole cents, always positive: `op` tells the direction. */
  money: number;
  subject: string;
  /** The time of the entry, in seconds. */
  dateline: number;
  /** Details, such as which balance it was taken from. */
  _reason?: Record<string, string | number>;
}

/**
 * The coins on sale in the phone's app store, by their `id` there. `price` is what the
 * buyer pays, and `rest` what reaches his balance, less the store's share. In whole cents.
 */
export const appStoreCoins = [
  { id: 1, price: 100, rest: 70 },
  { id: 2, price: 300, rest: 200 },
  { id: 8, price: 1200, rest: 800 },
  { id: 12, price: 1800, rest: 1200 },
  { id: 30, price: 4500, rest: 3000 },
  { id: 50, price: 7300, rest: 5000 },
  { id: 100, price: 14800, rest: 10000 },
];

export const envelopeDirections = ["income", "consume"] as const;

/** A red envelope that is not settled yet. "income": the requesting user is its receiver. */
export interface PendingEnvelope {
  id: Serial;
  type: (typeof envelopeDirections)[number];
  money: number;
  uname: string;
  toname: string;
  dateline: number;
}

/** Reads a sum in whole cents, from 0 on. */
export const cents: FieldParser<number> = (sent) => (/^\d{1,15}$/.test(sent) ? Number(sent) : undefined);

export const questions = () => {
  /** `money`: the price that the buyer saw. `params`: as in `Purchases`, in JSON that must not be cut. */
  const purchase = { platform: text(20), type: text(50), money: cents, params: text(10_000) };
  /** Receipts of the phone's app store, which get longer with each purchase. */
  const data = text(1_000_000);
  return {
    "account/money": { type: enumOf("all", "cash", "package"), v: optionalField(number), page: optionalField(id) },
    "account/moneyLogRemove": { id: serial, dateline: number },
    "money/cancel": { id: serial },
    "money/confirm": { id: serial },
    /** `start`: midnight in the user's time zone, in seconds. */
    "order/ordersum": { start: number },
    "pay/create": purchase,
    /** `id`: an earlier payment to try again. */
    "pay/token": { ...purchase, id: optionalField(serial) },
    "pay/return": { id: serial },
    "pay/close": { id: serial },
    "pay./pay/iap": { data },
    "pay./pay/restoreIap": { data },
    "pay./pay/reportIapFailure": { code: text(40), message: text(400) },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./pushes" {
  interface Pushes {
    "pay.complete": { pid: Serial };
  }
}

declare module "./replies" {
  interface Replies {
    /** `type`: "all", "cash" for withdrawals, or "package" for red envelopes. */
    "account/money": (StatementEntry | PendingEnvelope)[];
    "account/moneyLogRemove": Nothing;
    /** The receiver returns a red envelope ("cancel"), or the sender releases its money ("confirm"). */
    "money/cancel": Nothing;
    "money/confirm": Nothing;
    /** The income from completed orders, by day. */
    "order/ordersum": { date: number; income: number }[];
    "pay/create": { id: Serial };
    /** A token that opens the payment page once. Empty: the payment named by `id` is already made. */
    "pay/token": string;
    "pay/return": Nothing;
    /** Cancels a payment. */
    "pay/close": Nothing;
    /** `data`: a receipt of the phone's app store. This path and the next two are on the host for payments. */
    "pay./pay/iap": Nothing;
    /** `data`: several receipts. Returns a message for the user. */
    "pay./pay/restoreIap": string;
    "pay./pay/reportIapFailure": Nothing;
  }
  interface ReplyExtras {
    /**
     * `cash_url`: a web page for withdrawals in place of the app's own, or "". `parent`:
     * who can be given the income, uid 0 for nobody. `more`: the list has a next page.
     */
    "account/money": Balances & { cash_url: string; parent: { uid: number; name: string }; more: boolean };
    /** `known`: an earlier request with the same `once` id has already paid it. `final`: a refusal that another try cannot change. */
    "pay/create": { paied: boolean; known: boolean; final?: true };
    /** The payment's id. The same purchase keeps it as long as it is unpaid. */
    "pay/token": { id: Serial };
    "pay/return": { paied: boolean; final?: true };
    "pay/close": { paied: boolean };
    /** `ok`: how many receipts are settled. `products`: those credited just now. */
    "pay./pay/restoreIap": { ok: number; products: string[] };
  }
}
