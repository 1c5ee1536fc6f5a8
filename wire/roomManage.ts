/** Somebody in a room, as its managers see him. */
export interface Member {
  uid: number;
  name: string;
  icon: string;
  role?: "createor" | "admin";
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
export type ServiceType = "text" | "video" | "online" | "offline";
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
    "room/send": number;
    /** 0 is open, 1 expired, 2 ended. */
    "room/checkOrder": { id: number; state: number }[];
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
