import type { Money } from "./account";

/** A purchase as its buyer names it. `money`, in whole cents, is the price that he saw; the service knows the true one. */
export interface PurchaseForm {
  /** "available" is the balance, any other word a payment app. */
  platform: string;
  type: string;
  money: string;
  /** JSON text. */
  params: string;
}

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

declare module "./replies" {
  interface Replies {
    /** `type`: "all", or "cash" for what was withdrawn. */
    "account/money": Bill[];
    "pay/create": { id: number };
    /** Opens the payment page once. */
    "pay/token": string;
    "pay/return": Nothing;
  }
  interface Beside {
    "account/money": Money;
    "pay/create": { paied: boolean };
    /** The order that the payment is for. */
    "pay/token": { id: number };
    "pay/return": { paied: boolean };
  }
}
