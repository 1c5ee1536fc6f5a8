import type { Standing } from "./communities";

/** What a keyword finds. Numbers as texts. */
export interface Finding {
  /** A friends' group is a "fleet" with a smaller number. */
  type: "user" | "fleet";
  uid: string;
  name: string;
  icon: string;
  hot: 0 | 1;
  /** Of a user. */
  follow: 0 | 1;
  /** His room, where that is what was found. */
  room: string;
  /** Of a family: the number it is known by, and how the asker stands to it. */
  prefix: string;
  state: "" | Exclude<Standing, "unmark">;
  /** Of a group: the faces of its first members. */
  members?: { icon: string }[];
}

declare module "./replies" {
  interface Replies {
    "search/user": Finding[];
  }
}
