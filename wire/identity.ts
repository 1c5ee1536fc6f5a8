import { type Asks, maybe, number, type QuestionsOf, text } from "./questions";

/** Who somebody is by his papers. */
export interface Identity {
  cardname: string;
  cardnum: string;
  /** Above 2: checked, and final. */
  state: number;
}

export const questions = () =>
  ({
    "account/idcard": { ver: maybe(number) },
    "account/idset": { cardname: text(100), cardnum: text(100) },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/idcard": Identity;
    /** A page that leads to the check in Alipay. */
    "account/idset": string;
    "certify/query": Identity;
  }
}
