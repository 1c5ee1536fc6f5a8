import { type Asks, flag, ids, maybe, number, one, type QuestionsOf, type Serial, serials, text } from "./questions";

export const memberRoles = ["createor", "admin"] as const;

/** Somebody in a room, as its managers see him. */
export interface Member {
  uid: number;
  name: string;
  icon: string;
  role?: (typeof memberRoles)[number];
  /** 1 while he holds a seat. */
  mic: number;
  /** In seconds. */
  birthday: number;
  sex: number;
  title: number;
  vip: number;
}

export interface Banned {
  uid: number;
  name: string;
  icon: string;
  /** When it began, and for how long: in seconds. */
  dateline: number;
  duration: number;
}

/** What a manager did, in pieces. The order of the keys is that of the text; `v` 1 stands out. */
export interface ManagerAct {
  strs: Record<string, { k: string; v: number }>;
  dateline: string;
}

export interface TipRow {
  from: { name: string };
  to: { name: string };
  money: number;
  dateline: string;
}

/** Who gave most this week, who got most, who gave most to one person, its guards, and who of high rank is here. */
const rankings = ["week", "charm_week", "sweet", "defend", "vip"] as const;
export type RoomRanking = (typeof rankings)[number];

/** One row of a ranking, whichever was asked for. Money in cents. */
export type RankRow =
  | (Pick<Member, "uid" | "icon" | "name" | "birthday" | "sex"> & { money: number })
  | Omit<Member, "role" | "mic">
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
  /** `defend`: 1 is gold, 2 silver, 3 brass; `has` are all that he is. */
  | { icon: string; name: string; defend: number; expire: string; has: number[] };

/** What companions can be ordered for: a kind, and below it the ways to be together. */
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
    "room/top": { ...room, tp: one(...rankings) },
    /** The room may also be a ranking of the whole house: see `hideouts`. */
    "room/topset": { ...room, hide: flag, ver: maybe(number) },
    "room/cash": room,
    "home/listConfig": { pid: number },
    /** `uid`: the boss. `cid`: the service; `push`: the services whose companions hear of it. */
    "room/send": { ...room, uid: number, cid: number, push: ids(6), sex: number, description: text(500) },
    /** "click": the asker would like to take it. */
    "room/checkOrder": { ids: serials(1000), type: maybe(one("click")) },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/online": Member[];
    "room/admins": Member[];
    "room/forbiddenLog": Banned[];
    "room/adminrecords": ManagerAct[];
    "room/packageLog": TipRow[];
    "room/top": RankRow[];
    "room/topset": Nothing;
    "room/cash": { date: string; money: number }[];
    "home/all": { name: string; data?: Category[] }[];
    "home/listConfig": ServiceEntry[];
    "home/more": ServiceGroup[];
    /** The order's number. */
    "room/send": Serial;
    /** 0 is open, 1 expired, 2 ended. */
    "room/checkOrder": { id: Serial; state: number }[];
  }
  interface Beside {
    /** The asker stands in no ranking of this room. */
    "room/top": { hideRank: boolean };
    /** All that the room ever brought. */
    "room/cash": { money: number };
    /** The service to begin with. */
    "home/listConfig": { cid: number };
  }
}
