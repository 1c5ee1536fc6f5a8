import type { Standing } from "./communities";
import { type Asks, maybe, number, type QuestionsOf, text } from "./questions";

/** A friends' group is a "fleet", too, with a smaller number. */
export const findingTypes = ["user", "fleet"] as const;

/** What a keyword finds. Numbers as texts. */
export interface Finding {
  type: (typeof findingTypes)[number];
  uid: string;
  name: string;
  icon: string;
  hot: 0 | 1;
  /** Of a user. */
  follow: 0 | 1;
  /** Of a family: the number it is known by, and how the asker stands to it. */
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
