import { type Asks, flag, maybe, number, one, type QuestionsOf } from "./questions";

/** The rankings of the whole house that somebody may hide in, by their numbers for `room/topset`. */
export const hideouts = { all: 13, sweet: 14, lucky: 15, title: 16 };
export type Hideout = keyof typeof hideouts;

/** Somebody gave something to somebody. Money in cents, times in seconds. */
export interface LoveEntry {
  uicon: string;
  uname: string;
  uvip: number;
  utitle: number;
  toicon: string;
  toname: string;
  tovip: number;
  /** 0: the sum says more than a picture. */
  gifid: number;
  money: number;
  /** 0 where no stranger may come. */
  rid: number;
  rname: string;
  dateline: number;
}

export const lucks = ["gold", "silver", "copper", "piece"] as const;

/** What came out of boxes, or of joined pieces. */
export interface LuckEntry {
  uid: number;
  uicon: string;
  uname: string;
  uvip: number;
  utitle: number;
  rid: number;
  rname: string;
  dateline: number;
  type: (typeof lucks)[number];
  open_num: number;
  cname: string;
  cnum: number;
  cimage: string;
}

/** All that one person ever gave another one. */
export interface SweetEntry {
  uid: number;
  uicon: string;
  uname: string;
  uvip: number;
  utitle: number;
  uheader: string;
  toid: number;
  toicon: string;
  toname: string;
  tovip: number;
  toheader: string;
  money: number;
}

interface PersonEntry {
  uid: number;
  icon: string;
  name: string;
  sign: string;
  /** 0 is here now. */
  online_status: number;
  online_dateline_diff: string;
  city: string;
}

export interface NobleEntry extends PersonEntry {
  title: number;
}

export const fames = ["attestation", "chatroom", "defend", "title"] as const;

export interface PopularEntry extends PersonEntry {
  popular_type: (typeof fames)[number];
  /** With "defend" 1 is a couple; with "title" it is the title. */
  level: number;
  score: number;
}

/** Somebody and his guard. */
export interface CoupleEntry {
  uid: number;
  uicon: string;
  uname: string;
  defend: number;
  toicon: string;
  toname: string;
  rank: number;
  /** 1 is a couple, 2 are sweethearts. */
  position: number;
  dateline_expire: number;
}

export interface StarEntry {
  uid: number;
  icon: string;
  name: string;
  gnum: number;
}

/** Facts of one of the two gifts. */
export type Of<Gift extends "g1" | "g2", Facts> = { [Name in keyof Facts & string as `${Gift}${Name}`]: Facts[Name] };
type OfBoth<Facts> = Of<"g1", Facts> & Of<"g2", Facts>;

/** The week's two star gifts and who has most of them. Pictures are whole addresses. */
export interface WeekStar {
  lastWeekTop: Partial<OfBoth<{ uid: number; icon: string; h1: string; name: string; gift: string; gname: string }>>;
  currWeekData: OfBoth<{ data: StarEntry[] }>;
  /** `h1` to `h3` are the frames of the first places. */
  currWeekGift: OfBoth<{ gift: string; gname: string; h1: string; h2: string; h3: string }>;
  currWeekUser: { hasData: boolean } & Partial<{ icon: string; name: string } & OfBoth<{ Order: number; num: number }>>;
}

/** Who leads: the newest gift's two sides, the highest noble, and the most generous with his favourite. */
export interface Leaders {
  zajzuicon: string;
  zajztoicon: string;
  gzicon: string;
  gztitle: number;
  tmshuicon: string;
  tmshtoicon: string;
}

export const questions = () =>
  ({
    "room/topvip": { tp: one("all", "lucky", "sweet"), version: maybe(number) },
    "rank/defend": { tp: one("title", "hot", "defend"), page: maybe(number), version: maybe(number) },
    /** `tp`: who gave most, not who got most. */
    "rank/weekstar": { tp: flag, version: maybe(number) },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/topvip": LoveEntry[] | LuckEntry[] | SweetEntry[];
    "rank/defend": NobleEntry[] | PopularEntry[] | CoupleEntry[];
    "rank/weekstar": WeekStar;
    "room/toponevip": Leaders;
  }
  interface Beside {
    /** The asker hides in this one. */
    "room/topvip": { hideRank: boolean };
    "rank/defend": { hideRank: boolean };
  }
}
