import { enumOf, flag, number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";
import type { Flag, RoomConfig } from "./room";

export const ownKinds = ["fleet", "vip", "private", "business"] as const;

/** A kind of room of which each user can have one. */
export interface OwnRoom {
  label: string;
  display: (typeof ownKinds)[number];
  /** The room's id, or 0 while there is none. */
  rid: number;
  /** 0: open, 1: closed by its owner, 2: closed by the service, -1: never set up. */
  deleted: -1 | 0 | 1 | 2;
}

/** `room/hasPurview`: what a user may do with his room, by the service's older rules, which allow only one. */
export const legacyOwnRoomStates = [
  "waitForAdmin",
  "closeByAdmin",
  "closedByTitle",
  "error",
  "create",
  "modify",
  "closedBySelf",
  "new",
] as const;
export type LegacyOwnRoomState = (typeof legacyOwnRoomStates)[number];

/** The settings that a room's managers can change. */
export interface RoomSettings extends Pick<RoomConfig, "property" | "name" | "type" | "icon" | "reception" | "paier"> {
  /** A label before the name, only in business rooms. */
  prefix: string;
  /** 1: no reward boxes drop in this room. */
  close_box: Flag;
  description: string;
  /** The password. "" if there is none, or if the manager may not see it. */
  password: string;
  /** The mode of the room's werewolf game. */
  mode: number;
}

/** A category of rooms. `color`: as "#RRGGBB". */
export interface RoomCategory {
  label: string;
  val: string;
  color: string;
}

/** A friend who can be invited into a room. */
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

/** A banner at the edge of each room. `data`: JSON for the page that it opens. */
interface RoomBanner {
  image: string;
  url: string;
  type: (typeof bannerTypes)[number];
  title: string;
  data: string;
  /** In seconds. */
  duration: number;
}

/** The zones of outside games: players only meet in the same one. */
export const gameZones = ["", "qq", "weichat"] as const;
export type GameZone = (typeof gameZones)[number];

/** A user's account in an outside game. */
export interface GameAccount {
  game_id: string;
  game_zone: GameZone;
}

export const questions = () => {
  const version = optionalField(number);
  const room = { rid: number }; // may be 0 from a bad link: the response then says that there is no such room
  const [type, word] = [text(50), optionalField(text(200))];
  const game = { uid: optionalField(number), type };
  return {
    "room/hasPurviewV2": { version },
    "room/hasPurview": { version },
    "room/getCreateTags": { type },
    /** Creates a room. Without any field: the user's only one, by the service's older rules. */
    "room/new": { display: optionalField(enumOf("private")), type: optionalField(type), subject: word, version },
    "room/info": { ...room, version },
    /** Fields that are not sent stay unchanged. `m`: the mode of the werewolf game. */
    "room/create": {
      ...room,
      name: word,
      type: optionalField(type),
      prefix: word,
      icon: word,
      description: optionalField(text(5000)),
      password: word,
      reception: word,
      paier: word,
      close_box: optionalField(flag),
      m: optionalField(number),
      clientVersion: version,
    },
    "room/getFriends": room,
    "room/banner": { sex: optionalField(number), role: optionalField(number) },
    "account/getgameid": game,
    "account/setgameid": { ...game, game_id: text(50), game_zone: enumOf(...gameZones) },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/hasPurviewV2": OwnRoom[];
    "room/hasPurview": LegacyOwnRoomState;
    /** Popular titles, as suggestions. */
    "room/getCreateTags": string[];
    /** The new room's id. */
    "room/new": number;
    "room/info": RoomSettings;
    "room/create": Nothing;
    "room/getFriends": Guest[];
    "room/banner": RoomBanner[];
    "account/getgameid": GameAccount;
    "account/setgameid": Nothing;
  }
  interface ReplyExtras {
    "room/hasPurviewV2": { isVerify: boolean };
    "room/hasPurview": { rid: number };
    "room/info": { types: RoomCategory[] };
    "room/getFriends": { room: InvitedTo };
  }
}
