/** One line of the discovery tab. Without `display` it is not shown. */
export interface FoundPart {
  display: boolean;
  /** How many people are there now. */
  online?: number;
  /** Kinds of rooms for `room/list`, each with its name. They keep their order, so no key is a number. */
  tab?: Record<string, string>;
  games?: { cid: number; name: string; icon: string }[];
  /** A text, or the noble title of the person in `icon`. */
  title?: string | number;
  icon?: string;
}

export type FoundName = "manito" | "joy" | "black" | "game" | "nearby" | "rank" | "appearance" | "active";

/** A room in the lists by kind. */
export interface ListedRoom {
  rid: number;
  uid: number;
  online_num: number;
  real: number;
  /** The noble title of its owner. */
  utitle: number;
  num_boy: number;
  num_girl: number;
  /** Who has the boss's seat, or 0. */
  boss_uid: number;
  /** 1 where one is asked for. */
  password: 0 | 1;
  property: string;
  name: string;
  prefix: string;
  icon: string;
  uname: string;
  types: string;
  /** The frame around its picture. */
  effect: string;
  typeName: { label: string; val: string; color: string; isFollow: 0 | 1 };
  isgame: 0 | 1;
  /** Of its game: "wait" until it begins. */
  state: string;
}

declare module "./replies" {
  interface Replies {
    "room/found": Partial<Record<FoundName, FoundPart>>;
    "room/list": ListedRoom[];
  }
}
