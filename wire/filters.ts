/** One or several values: a range has two. */
type Choice = number | string | (number | string)[];

/** Something that a list can be narrowed by. */
export interface FilterGroup {
  key: string;
  name: string;
  /** Chips to choose one of, or a range between two bounds. */
  type: "radio" | "range";
  /** What is chosen at first. */
  value: (number | string)[];
  data: { name: string; key: Choice }[];
  min?: number;
  max?: number;
}

declare module "./replies" {
  interface Replies {
    /** For companions of one service. */
    "home/switch": FilterGroup[];
    /** For strangers. */
    "home/strangerswitch": FilterGroup[];
  }
  interface Beside {
    /** An interest that the search begins with. */
    "home/strangerswitch": { cid?: number; name?: string };
  }
}
