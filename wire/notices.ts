/** What happened, which also tells the layout. An unknown one counts as a gift. */
export const noticeTypes = ["package", "box", "piece", "cp-match"] as const;

/** Something that happened in one room and is told in all of them. What a kind does not need stays away. */
export interface Notice {
  type: (typeof noticeTypes)[number];
  uname: string;
  uicon: string;
  uvip: number;
  utitle: number;
  toname?: string;
  toicon?: string;
  tovip?: number;
  totitle?: number;
  /** Where it happened, or 0. */
  rid: number;
  rname: string;
  giftId?: number;
  giftNum?: number;
  giftImage?: string;
  /** In whole cents. */
  money?: number;
  boxName?: string;
  /** Opened boxes; of a couple what its two were given, in whole cents. */
  num?: number;
  /** Of a couple, from 0 to 3. */
  level?: number;
  word?: string;
}

/** By which name rooms hear of it. */
export const noticeNames = {
  package: "room.emperor.notice",
  box: "room.box.notice",
  "cp-match": "room.cp.match.notice",
  piece: "room.piece.notice",
} as const satisfies Record<Notice["type"], string>;

/** Two hearts that found each other, as everybody in their room sees it. */
export interface Couple {
  user_a: { name: string; icon: string };
  user_b: { name: string; icon: string };
  level: number;
  /** In seconds. */
  dateline: number;
  rname: string;
  word: string;
  /** What both were given, in whole coins. */
  package: number;
}

declare module "./room" {
  interface RoomPushes extends Record<(typeof noticeNames)[Notice["type"]], Notice> {}
}
