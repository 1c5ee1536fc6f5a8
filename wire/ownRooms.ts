import { type Asks, flag, maybe, number, one, type QuestionsOf, text } from "./questions";
import type { Flag, RoomConfig } from "./room";

export const ownKinds = ["fleet", "vip", "private", "business"] as const;

/** A kind of rooms of which somebody has one, or may have. */
export interface OwnRoom {
  label: string;
  display: (typeof ownKinds)[number];
  /** 0 while there is none. */
  rid: number;
  /** 0 is open, 1 closed by its owner, 2 by the house; -1 was never set up. */
  deleted: -1 | 0 | 1 | 2;
}

/** `room/hasPurview`: what somebody may do with his one room, by the house's older rules. */
export const olderPurviews = [
  "waitForAdmin",
  "closeByAdmin",
  "closedByTitle",
  "error",
  "create",
  "modify",
  "closedBySelf",
  "new",
] as const;
export type OlderPurview = (typeof olderPurviews)[number];

/** What whoever runs a room may change. */
export interface RoomSettings extends Pick<RoomConfig, "property" | "name" | "type" | "icon" | "reception" | "paier"> {
  /** Before the name, in the house's business rooms. */
  prefix: string;
  /** No reward boxes drop here. */
  close_box: Flag;
  description: string;
  /** Empty also for those who may not know it. */
  password: string;
  /** Of its werewolf game. */
  mode: number;
}

/** What a room can be about: `color` as "#RRGGBB". */
export interface RoomCategory {
  label: string;
  val: string;
  color: string;
}

/** Somebody who can be asked into a room. */
export interface Guest {
  uid: number;
  name: string;
  icon: string;
  title: number;
  online: number;
}

/** The room as an invitation shows it. */
interface InvitedTo {
  name: string;
  prefix: string;
  icon: string;
  tagValue: string;
  rid: number;
}

export const bannerTypes = ["web", "app"] as const;

/** At the edge of each room. `data` is JSON, with more for the page. */
interface RoomBanner {
  image: string;
  url: string;
  type: (typeof bannerTypes)[number];
  title: string;
  data: string;
  /** In seconds. */
  duration: number;
}

/** Where players of outside games find each other. */
export const gameZones = ["", "qq", "weichat"] as const;
export type GameZone = (typeof gameZones)[number];

/** Under which somebody is found in an outside game. */
export interface GameId {
  game_id: string;
  game_zone: GameZone;
}

export const questions = () => {
  const version = maybe(number);
  const room = { rid: number }; // out of a link it may be 0: the answer says that there is no such room
  const [type, word] = [text(50), maybe(text(200))];
  const game = { uid: maybe(number), type };
  return {
    "room/hasPurviewV2": { version },
    "room/hasPurview": { version },
    "room/getCreateTags": { type },
    /** By the older rules without any field. */
    "room/new": { display: maybe(one("private")), type: maybe(type), subject: word, version },
    "room/info": { ...room, version },
    /** What is not sent stays as it is. `m`: the mode of its werewolf game. */
    "room/create": {
      ...room,
      name: word,
      type: maybe(type),
      prefix: word,
      icon: word,
      description: maybe(text(5000)),
      password: word,
      reception: word,
      paier: word,
      close_box: maybe(flag),
      m: maybe(number),
      clientVersion: version,
    },
    "room/getFriends": room,
    "room/banner": { sex: maybe(number), role: maybe(number) },
    "account/getgameid": game,
    "account/setgameid": { ...game, game_id: text(50), game_zone: one(...gameZones) },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/hasPurviewV2": OwnRoom[];
    "room/hasPurview": OlderPurview;
    /** Titles that others like. */
    "room/getCreateTags": string[];
    /** The new room's number. */
    "room/new": number;
    "room/info": RoomSettings;
    "room/create": Nothing;
    "room/getFriends": Guest[];
    "room/banner": RoomBanner[];
    "account/getgameid": GameId;
    "account/setgameid": Nothing;
  }
  interface Beside {
    "room/hasPurviewV2": { isVerify: boolean };
    "room/hasPurview": { rid: number };
    "room/info": { types: RoomCategory[] };
    "room/getFriends": { room: InvitedTo };
  }
}
