import { type Asks, maybe, number, type QuestionsOf, text } from "./questions";

/** A user's verified name and identity number. */
export interface Identity {
  cardname: string;
  cardnum: string;
  /** Above 2: verified, and can no longer be changed. */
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
    /** The address of a page that opens the verification in Alipay. */
    "account/idset": string;
    "certify/query": Identity;
  }
}
