import { number, optionalField, type RequestFieldsOf, type RequestSchema } from "./requestSchema";

/** A value, or several. A range has two. */
type Choice = number | string | (number | string)[];

/** "radio": chips, of which one is chosen. "range": a range between `min` and `max`. */
export const filterTypes = ["radio", "range"] as const;

/** A filter for a list. */
export interface FilterGroup {
  key: string;
  name: string;
  /** Only sent for the search for strangers. All other filters have chips. */
  type?: (typeof filterTypes)[number];
  /** The initial choice. */
  value: (number | string)[];
  data: { name: string; key: Choice }[];
  min?: number;
  max?: number;
}

export const questions = () =>
  ({
    "home/switch": { cid: number, version: optionalField(number) },
    "home/strangerswitch": { cid: optionalField(number), version: optionalField(number) },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** Filters for the companions of one skill. */
    "home/switch": FilterGroup[];
    /** Filters for the search for strangers. */
    "home/strangerswitch": FilterGroup[];
  }
  interface ReplyExtras {
    /** The skill, with the name of its heading as `pname`. */
    "home/switch": { cid: number; name: string; pname: string; unit: string };
    /** The interest that is chosen at first. */
    "home/strangerswitch": { cid?: number; name?: string };
  }
}
