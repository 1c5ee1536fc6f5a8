import { type Asks, maybe, number, type QuestionsOf, text } from "./questions";
import type { Flag, RoomConfig, RoomType } from "./room";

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

/** In the order of the page. */
export const foundNames = ["manito", "joy", "black", "game", "nearby", "rank", "appearance", "active"] as const;
export type FoundName = (typeof foundNames)[number];

/** "wait" until a room's game begins. */
export const playStates = ["wait", ""] as const;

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
  password: Flag;
  property: RoomConfig["property"];
  name: string;
  prefix: string;
  icon: string;
  uname: string;
  types: RoomType;
  /** The frame around its picture. */
  effect: string;
  typeName: { label: string; val: string; color: string; isFollow: Flag };
  isgame: Flag;
  /** Of its game. */
  state: (typeof playStates)[number];
}

export const questions = () =>
  ({
    "room/found": { v: maybe(number) },
    /** One of the tabs of `room/found`. */
    "room/list": { type: text(50), v: maybe(number) },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/found": Partial<Record<FoundName, FoundPart>>;
    "room/list": ListedRoom[];
  }
}
