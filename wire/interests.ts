import { type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/** Interests for a new user to choose from, in the order of the page. */
export interface InterestGroup {
  cid: number;
  name: string;
  data: { cid: number; name: string; icon: string }[];
}

/** `cids`: the chosen interests, as a JSON list. */
export const questions = () => ({ "profile/chooseInterest": { cids: text(5000) } }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "home/allIn": InterestGroup[];
    "profile/chooseInterest": Nothing;
  }
}
