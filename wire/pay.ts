import type { Money } from "./account";

/** A line of somebody's statement. */
export interface Bill {
  id: number;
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

/** A red envelope whose money waits until one side settles it. "income": it was sent to the asker. */
export interface Packet {
  id: number;
  type: "income" | "consume";
  money: number;
  uname: string;
  toname: string;
  dateline: number;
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
    "pay/create": { id: number };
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
    /** `cash_url`: the page for withdrawals where the app has none. `parent`: whom incomes may be handed to, uid 0 for nobody. */
    "account/money": Money & { cash_url: string; parent: { uid: number; name: string } };
    /** `known`: an earlier request with this word has paid it already. */
    "pay/create": { paied: boolean; known: boolean };
    /** The order that the payment is for: the same one for the same purchase, as long as that waits for its money. */
    "pay/token": { id: number };
    "pay/return": { paied: boolean };
    "pay/close": { paied: boolean };
    /** `ok`: how many are settled. `products`: what was credited only now. */
    "pay./pay/restoreIap": { ok: number; products: string[] };
  }
}
