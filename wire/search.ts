import type { Standing } from "./communities";
import { type Asks, maybe, number, type QuestionsOf, text } from "./questions";

/** "fleet" is a family or a group. Groups have smaller ids. */
export const findingTypes = ["user", "fleet"] as const;

/** A search result. Numbers are sent as texts. */
export interface Finding {
  type: (typeof findingTypes)[number];
  uid: string;
  name: string;
  icon: string;
  hot: 0 | 1;
  /** Only of a user. */
  follow: 0 | 1;
  /** Only of a family: its short name, and the requesting user's relation to it. */
  prefix: string;
  state: "" | Exclude<Standing, "unmark">;
}

export const questions = () => ({ "search/user": { k: text(100), version: maybe(number) } }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "search/user": Finding[];
  }
}
