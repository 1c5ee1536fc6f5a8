import { enumOf, flag, number, optionalField, type RequestFieldsOf, type RequestSchema } from "./requestSchema";

/** The global rankings from which a user can hide, with their numbers for `room/topset`. */
export const hideableRankings = { all: 13, sweet: 14, lucky: 15, title: 16 };
export type HideableRanking = keyof typeof hideableRankings;

/** A gift from one user to another. Money in cents, times in seconds. */
export interface LoveEntry {
  uicon: string;
  uname: string;
  uvip: number;
  utitle: number;
  toicon: string;
  toname: string;
  tovip: number;
  /** The gift's id. 0: show the sum in place of a picture. */
  gifid: number;
  money: number;
  /** The room; 0 if strangers cannot enter it. */
  rid: number;
  rname: string;
  dateline: number;
}

export const luckyPrizeSources = ["gold", "silver", "copper", "piece"] as const;

/** A prize from boxes, or from exchanged pieces. */
export interface LuckEntry {
  uid: number;
  uicon: string;
  uname: string;
  uvip: number;
  utitle: number;
  rid: number;
  rname: string;
  dateline: number;
  type: (typeof luckyPrizeSources)[number];
  open_num: number;
  cname: string;
  cnum: number;
  cimage: string;
}

/** The sum of all gifts from one user to another. */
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
  /** 0: online. */
  online_status: number;
  online_dateline_diff: string;
  city: string;
}

export interface NobleEntry extends PersonEntry {
  title: number;
}

export const popularityTypes = ["attestation", "chatroom", "defend", "title"] as const;

export interface PopularEntry extends PersonEntry {
  popular_type: (typeof popularityTypes)[number];
  /** For "defend": the guard's level, 1 is a couple. For "title": the noble title. */
  level: number;
  score: number;
}

/** A user and his guard. */
export interface CoupleEntry {
  uid: number;
  uicon: string;
  uname: string;
  defend: number;
  toicon: string;
  toname: string;
  rank: number;
  /** 1: a couple, 2: sweethearts. */
  position: number;
  dateline_expire: number;
}

export interface StarEntry {
  uid: number;
  icon: string;
  name: string;
  gnum: number;
}

/** Fields whose names begin with one of the two gifts: "g1name", "g2name". */
export type PrefixedFields<Gift extends "g1" | "g2", Facts> = { [Name in keyof Facts & string as `${Gift}${Name}`]: Facts[Name] };
type OfBoth<Facts> = PrefixedFields<"g1", Facts> & PrefixedFields<"g2", Facts>;

/** The two gifts of the week, and the users with most of them. Pictures are complete URLs. */
export interface WeekStar {
  lastWeekTop: Partial<OfBoth<{ uid: number; icon: string; h1: string; name: string; gift: string; gname: string }>>;
  currWeekData: OfBoth<{ data: StarEntry[] }>;
  /** `h1` to `h3`: the frames for the first three places. */
  currWeekGift: OfBoth<{ gift: string; gname: string; h1: string; h2: string; h3: string }>;
  currWeekUser: { hasData: boolean } & Partial<{ icon: string; name: string } & OfBoth<{ Order: number; num: number }>>;
}

/**
 * The leaders of the rankings: the newest gift's sender and receiver, the highest noble, and the pair with the largest sum of
 * gifts.
 */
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
    "room/topvip": { tp: enumOf("all", "lucky", "sweet"), version: optionalField(number) },
    "rank/defend": { tp: enumOf("title", "hot", "defend"), page: optionalField(number), version: optionalField(number) },
    /** `tp`: true for those who gave most, false for those who received most. */
    "rank/weekstar": { tp: flag, version: optionalField(number) },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/topvip": LoveEntry[] | LuckEntry[] | SweetEntry[];
    "rank/defend": NobleEntry[] | PopularEntry[] | CoupleEntry[];
    "rank/weekstar": WeekStar;
    "room/toponevip": Leaders;
  }
  interface ReplyExtras {
    /** `hideRank`: the requesting user hides in this ranking. */
    "room/topvip": { hideRank: boolean };
    "rank/defend": { hideRank: boolean };
  }
}
