import { number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";
import type { Flag, RoomConfig, RoomType } from "./room";

/** One row of the discovery tab, hidden unless `display` is set. */
export interface DiscoverySection {
  display: boolean;
  /** How many people are in the rooms of this row now. */
  online?: number;
  /** Room kinds for `room/list`, with their names. No key is a number, which would change the order. */
  tab?: Record<string, string>;
  games?: { cid: number; name: string; icon: string }[];
  /** A text, or the noble title of the user shown in `icon`. */
  title?: string | number;
  icon?: string;
}

/** The rows, in the order of the page. */
export const discoverySectionNames = ["manito", "joy", "black", "game", "nearby", "rank", "appearance", "active"] as const;
export type DiscoverySectionName = (typeof discoverySectionNames)[number];

/** "wait": the room's game has not begun. */
export const playStates = ["wait", ""] as const;

/** A room in the lists by kind. */
export interface ListedRoom {
  rid: number;
  uid: number;
  online_num: number;
  real: number;
  /** The noble title of the room's owner. */
  utitle: number;
  num_boy: number;
  num_girl: number;
  /** The user on the boss seat, or 0. */
  boss_uid: number;
  /** 1: the room asks for a password. */
  password: Flag;
  property: RoomConfig["property"];
  name: string;
  prefix: string;
  icon: string;
  uname: string;
  types: RoomType;
  /** The frame around the room's picture. */
  effect: string;
  typeName: { label: string; val: string; color: string; isFollow: Flag };
  isgame: Flag;
  /** The state of the room's game. */
  state: (typeof playStates)[number];
}

export const questions = () =>
  ({
    "room/found": { v: optionalField(number) },
    /** `type`: a key of `tab` in `room/found`. */
    "room/list": { type: text(50), v: optionalField(number) },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/found": Partial<Record<DiscoverySectionName, DiscoverySection>>;
    "room/list": ListedRoom[];
  }
}
