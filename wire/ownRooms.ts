import type { RoomConfig } from "./room";

/** A kind of rooms of which somebody has one, or may have. */
export interface OwnRoom {
  label: string;
  display: "fleet" | "vip" | "private" | "business";
  /** 0 while there is none. */
  rid: number;
  /** 0 is open, 1 closed by its owner, 2 by the house; -1 was never set up. */
  deleted: -1 | 0 | 1 | 2;
}

/** `room/hasPurview`: what somebody may do with his one room, by the house's older rules. */
export type OlderPurview =
  "waitForAdmin" | "closeByAdmin" | "closedByTitle" | "error" | "create" | "modify" | "closedBySelf" | "new";

/** What whoever runs a room may change. */
export interface RoomSettings
  extends Pick<RoomConfig, "property" | "prefix" | "name" | "type" | "icon" | "close_box" | "reception" | "paier"> {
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

/** At the edge of each room. `data` is JSON, with more for the page. */
interface RoomBanner {
  image: string;
  url: string;
  type: "web" | "app";
  title: string;
  data: string;
  /** In seconds. */
  duration: number;
}

/** Under which somebody is found in an outside game. */
export interface GameId {
  game_id: string;
  game_zone: "" | "qq" | "weichat";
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
