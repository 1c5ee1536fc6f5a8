import { cents } from "./pay";
import { type Asks, maybe, number, one, type QuestionsOf, text } from "./questions";

/** Which of the two incomes: earned money, or charm. */
export type CashFrom = "cash" | "cash_b";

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

export const fameStates = ["none", "wait", "reject", "agree"] as const;

export const questions = () => {
  const fact = text(200);
  const cash_from = one<CashFrom>("cash", "cash_b");
  return {
    "account/bankcard": { v: maybe(number) },
    /** `bankcity`: province and city, with a comma between them. */
    "account/bankcardset": {
      v: maybe(number),
      name: fact,
      bankname: fact,
      banknum: fact,
      bankcity: fact,
      bankposition: fact,
      alicard: fact,
    },
    "pay/bankcash": { money: cents, name: fact, cash_from },
    "pay/pooling": { cash_from },
    /** A guild's number, which may have more digits than a number holds. */
    "broker/join": { bid: text(20) },
    "account/hotRequest": { request: text(500) },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** `state`: 1 is being looked at, 2 was refused, 3 is good. Beside it whose it must be by his papers. */
    "account/bankcard": Payee & { cardname: string; cardnum: string; state: number };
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
    "account/hotStatus": { status: (typeof fameStates)[number]; request: string; reason: string };
    "account/hotRequest": Nothing;
  }
}
