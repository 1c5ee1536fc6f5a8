import type { MembershipState } from "./communities";
import { number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/** "fleet" is a family or a group. Groups have smaller ids. */
export const searchHitTypes = ["user", "fleet"] as const;

/** A search result. Numbers are sent as texts. */
export interface SearchHit {
  type: (typeof searchHitTypes)[number];
  uid: string;
  name: string;
  icon: string;
  hot: 0 | 1;
  /** 1: the requesting user follows this user. Always 0 for a family or group. */
  follow: 0 | 1;
  /** Only of a family: its short name, and the requesting user's relation to it. */
  prefix: string;
  state: "" | Exclude<MembershipState, "unmark">;
}

export const questions = () => ({ "search/user": { k: text(100), version: optionalField(number) } }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "search/user": SearchHit[];
  }
}
