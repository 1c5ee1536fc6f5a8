import { type Asks, type QuestionsOf, text } from "./questions";

/** Interests for a new user to choose from, in the order of the page. */
export interface InterestGroup {
  cid: number;
  name: string;
  data: { cid: number; name: string; icon: string }[];
}

/** `cids`: the chosen interests, as a JSON list. */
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
