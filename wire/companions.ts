import { type Asks, flag, id, maybe, number, one, type QuestionsOf, type Serial, text } from "./questions";

/** Somebody who can be ordered for a skill. */
export interface ListedCompanion {
  uid: number;
  icon: string;
  name: string;
  /** What the asker calls him. */
  _nick: string;
  sign: string;
  online: 0 | 1;
  /** How long ago he was here. */
  online_diff: string;
  city: string;
  /** The room that he is in, or 0. */
  in_room: number;
  /** The skill, its name, and his own record of it. */
  _cid: number;
  _name: string;
  _id: Serial;
  /** In cents, for one of this unit. */
  _price: number;
  price_unit: string;
  level: string;
  /** His voice, as `path:seconds`. */
  _audio: string;
}

/** The lists of companions; each chooses and orders for itself. "switch" does it as `home/switch` lets choose. */
export const ranks = ["multiple", "hot", "price", "city", "switch"] as const;
export type Rank = (typeof ranks)[number];

export const questions = () =>
  ({
    "home/list": {
      cid: number,
      rank: one(...ranks),
      page: maybe(number),
      version: maybe(number),
      cityCode: maybe(text(20)),
      sex: maybe(number),
      level: maybe(text(20)),
      discount: maybe(flag),
      ordering: maybe(one("multiple", "score", "hot")),
      /** In cents; `price` is 0 for any. */
      price: maybe(number),
      pricemin: maybe(number),
      pricemax: maybe(number),
    },
    "room/enterrecommond": { rid: id, uid: id },
    /** `pid`: the skill that companions are looked for. */
    "room/idleorderroom": { pid: maybe(number), type: one("game") },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** An order room with a free seat for a boss: its id, as a text. */
    "room/idleorderroom": string;
    "home/list": ListedCompanion[];
    "room/enterrecommond": Nothing;
  }
  interface Beside {
    "home/list": { more: boolean };
  }
}
