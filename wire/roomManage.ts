import {
  enumOf,
  flag,
  ids,
  number,
  optionalField,
  type RequestFieldsOf,
  type RequestSchema,
  type Serial,
  serials,
  text,
} from "./requestSchema";

export const memberRoles = ["createor", "admin"] as const;

/** A visitor, as the room's managers see him. */
export interface VisitorEntry {
  uid: number;
  name: string;
  icon: string;
  role?: (typeof memberRoles)[number];
  /** 1: on a seat. */
  mic: number;
  /** The date of birth, in seconds since 1970. */
  birthday: number;
  sex: number;
  title: number;
  vip: number;
}

export interface RoomBan {
  uid: number;
  name: string;
  icon: string;
  /** The beginning and the length of the ban, in seconds. */
  dateline: number;
  duration: number;
}

/** A manager's action, as the parts of a text, in the order of the keys. `v` 1: highlighted. */
export interface ManagerLogEntry {
  strs: Record<string, { k: string; v: number }>;
  dateline: string;
}

export interface TipEntry {
  from: { name: string };
  to: { name: string };
  money: number;
  dateline: string;
}

/**
 * Who gave most this week, who received most this week, who gave
 * most to one user, the room's guards, and visitors of high rank.
 */
const rankings = ["week", "charm_week", "sweet", "defend", "vip"] as const;
export type RoomRanking = (typeof rankings)[number];

/** A row of any of the rankings. Money in cents. */
export type RankRow =
  | (Pick<VisitorEntry, "uid" | "icon" | "name" | "birthday" | "sex"> & { money: number })
  | Omit<VisitorEntry, "role" | "mic">
  | {
      uid: number;
      uicon: string;
      uname: string;
      utitle: number;
      uvip: number;
      toid: number;
      toicon: string;
      toname: string;
      tovip: number;
      money: number;
    }
  /** `defend`: 1 gold, 2 silver, 3 brass. `has`: all levels of this guard. */
  | { icon: string; name: string; defend: number; expire: string; has: number[] };

/** A skill for which companions can be ordered. Each has several service types. */
export interface Category {
  cid: number;
  name: string;
  icon: string;
}
export const serviceTypes = ["text", "video", "online", "offline"] as const;
export type ServiceType = (typeof serviceTypes)[number];
export interface ServiceEntry {
  cid: number;
  name: string;
  type: ServiceType;
}
interface ServiceGroup {
  cid: number;
  name: string;
  data: { cid: number; type: ServiceType }[];
}

export const questions = () => {
  const room = { rid: number };
  return {
    "room/online": room,
    "room/admins": room,
    "room/forbiddenLog": room,
    "room/adminrecords": room,
    "room/packageLog": room,
    "room/top": { ...room, tp: enumOf(...rankings) },
    /** `rid`: a room, or one of the global rankings in `hideableRankings`. */
    "room/topset": { ...room, hide: flag, ver: optionalField(number) },
    "room/cash": room,
    "home/listConfig": { pid: number },
    /** `uid`: the boss. `cid`: the skill. `push`: the skills whose companions are notified. */
    "room/send": { ...room, uid: number, cid: number, push: ids(6), sex: number, description: text(500) },
    /** `type` "click": the user would like to take the order. */
    "room/checkOrder": { ids: serials(1000), type: optionalField(enumOf("click")) },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/online": VisitorEntry[];
    "room/admins": VisitorEntry[];
    "room/forbiddenLog": RoomBan[];
    "room/adminrecords": ManagerLogEntry[];
    "room/packageLog": TipEntry[];
    "room/top": RankRow[];
    "room/topset": Nothing;
    "room/cash": { date: string; money: number }[];
    "home/all": { name: string; data?: Category[] }[];
    "home/listConfig": ServiceEntry[];
    "home/more": ServiceGroup[];
    /** The order's id. */
    "room/send": Serial;
    /** `state`: 0 open, 1 expired, 2 ended. */
    "room/checkOrder": { id: Serial; state: number }[];
  }
  interface ReplyExtras {
    /** `hideRank`: the requesting user hides in all rankings of this room. */
    "room/top": { hideRank: boolean };
    /** The room's total income. */
    "room/cash": { money: number };
    /** The skill that is chosen at first. */
    "home/listConfig": { cid: number };
  }
}
