import { type Asks, maybe, number, type QuestionsOf } from "./questions";

/** One or several values: a range has two. */
type Choice = number | string | (number | string)[];

/** Chips to choose one of, or a range between two bounds. */
export const filterTypes = ["radio", "range"] as const;

/** Something that a list can be narrowed by. */
export interface FilterGroup {
  key: string;
  name: string;
  /** Only where strangers are looked for: elsewhere all have chips. */
  type?: (typeof filterTypes)[number];
  /** What is chosen at first. */
  value: (number | string)[];
  data: { name: string; key: Choice }[];
  min?: number;
  max?: number;
}

export const questions = () =>
  ({
    "home/switch": { cid: number, version: maybe(number) },
    "home/strangerswitch": { cid: maybe(number), version: maybe(number) },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** For companions of one service. */
    "home/switch": FilterGroup[];
    /** For strangers. */
    "home/strangerswitch": FilterGroup[];
  }
  interface Beside {
    /** The service, and the heading that it stands under. */
    "home/switch": { cid: number; name: string; pname: string; unit: string };
    /** An interest that the search begins with. */
    "home/strangerswitch": { cid?: number; name?: string };
  }
}
