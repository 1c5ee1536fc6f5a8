/** A purchase as its buyer names it. `money`, in whole cents, is the price that he saw; the service knows the true one. */
export interface PurchaseForm {
  /** "available" is the balance, any other word a payment app. */
  platform: string;
  type: string;
  money: string;
  /** JSON text. */
  params: string;
}

declare module "./replies" {
  interface Replies {
    "pay/create": { id: number };
    /** Opens the payment page once. */
    "pay/token": string;
    "pay/return": Nothing;
  }
  interface Beside {
    "pay/create": { paied: boolean };
    /** The order that the payment is for. */
    "pay/token": { id: number };
    "pay/return": { paied: boolean };
  }
}
