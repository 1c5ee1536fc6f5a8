import { type Asks, type QuestionsOf, text } from "./questions";

/** What a newcomer may follow, in the order that it is shown. */
export interface InterestGroup {
  cid: number;
  name: string;
  data: { cid: number; name: string; icon: string }[];
}

/** `cids`: a JSON list. */
export const questions = () => ({ "profile/chooseInterest": { cids: text(5000) } }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "home/allIn": InterestGroup[];
    "profile/chooseInterest": Nothing;
  }
}
