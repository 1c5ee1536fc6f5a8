import { cents } from "./pay";
import { enumOf, number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/** The balance to withdraw from: "cash" is earned money, "cash_b" is charm. */
export type IncomeKind = "cash" | "cash_b";

/** The bank or Alipay account that earnings are paid to. */
export interface Payee {
  name: string;
  bankname: string;
  banknum: string;
  bankprov: string;
  bankcity: string;
  bankposition: string;
  alicard: string;
}

export const fameStates = ["none", "wait", "reject", "agree"] as const;

export const questions = () => {
  const fact = text(200);
  const cash_from = enumOf<IncomeKind>("cash", "cash_b");
  return {
    "account/bankcard": { v: optionalField(number) },
    /** `bankcity`: province and city, separated by a comma. */
    "account/bankcardset": {
      v: optionalField(number),
      name: fact,
      bankname: fact,
      banknum: fact,
      bankcity: fact,
      bankposition: fact,
      alicard: fact,
    },
    "pay/bankcash": { money: cents, name: fact, cash_from },
    "pay/pooling": { cash_from },
    /** `bid`: a guild's number. A text, as it may have more digits than a JavaScript number holds. */
    "broker/join": { bid: text(20) },
    "account/hotRequest": { request: text(500) },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** `state`: 1 in review, 2 refused, 3 accepted. `cardname` and `cardnum` are the user's verified identity. */
    "account/bankcard": Payee & { cardname: string; cardnum: string; state: number };
    "account/bankcardset": Nothing;
    /** The balances and terms for withdrawals: in whole cents, `rate` in ten-millionths. */
    "account/bankcash": Pick<Payee, "name" | "bankname" | "banknum" | "alicard"> & {
      money_cash: number;
      money_cash_b: number;
      min: number;
      rate: number;
      rate_min: number;
    };
    "pay/bankcash": Nothing;
    "pay/pooling": Nothing;
    /** A message for the user who has joined. */
    "broker/join": string;
    "account/hotStatus": { status: (typeof fameStates)[number]; request: string; reason: string };
    "account/hotRequest": Nothing;
  }
}
