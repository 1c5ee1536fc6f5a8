import { number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/** A user's verified name and identity number. */
export interface Identity {
  cardname: string;
  cardnum: string;
  /** Above 2: verified, and can no longer be changed. */
  state: number;
}

export const questions = () =>
  ({
    "account/idcard": { ver: optionalField(number) },
    "account/idset": { cardname: text(100), cardnum: text(100) },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/idcard": Identity;
    /** The address of a page that opens the verification in Alipay. */
    "account/idset": string;
    "certify/query": Identity;
  }
}
