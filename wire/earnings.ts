/** Where somebody's earnings are paid to. */
export interface Payee {
  name: string;
  bankname: string;
  banknum: string;
  bankprov: string;
  bankcity: string;
  bankposition: string;
  alicard: string;
}

declare module "./replies" {
  interface Replies {
    /** `state`: 1 is being looked at, 2 was refused, 3 is good. Beside it whose it must be by his papers. */
    "account/bankcard": Payee & { cardname: string; cardnum: string; state: number };
    /** Province and city come in one text, with a comma between them. */
    "account/bankcardset": Nothing;
    /** What can be withdrawn, and how: in whole cents, `rate` in ten-millionths. */
    "account/bankcash": Pick<Payee, "name" | "bankname" | "banknum" | "alicard"> & {
      money_cash: number;
      money_cash_b: number;
      min: number;
      rate: number;
      rate_min: number;
    };
    "pay/bankcash": Nothing;
    "pay/pooling": Nothing;
    /** The words for whoever joined. */
    "broker/join": string;
    "account/hotStatus": { status: "none" | "wait" | "reject" | "agree"; request: string; reason: string };
    "account/hotRequest": Nothing;
  }
}
