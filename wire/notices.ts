/** The kinds of events, which also decide the layout. Clients show an unknown kind as a gift. */
export const noticeTypes = ["package", "box", "piece", "cp-match"] as const;

/** An event in one room that is announced in all rooms. Only the fields that its kind needs are sent. */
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
  /** The room of the event, or 0. */
  rid: number;
  rname: string;
  giftId?: number;
  giftNum?: number;
  giftImage?: string;
  /** In whole cents. */
  money?: number;
  boxName?: string;
  /** How many boxes were opened. For a couple: the worth of the gifts to both, in whole cents. */
  num?: number;
  /** The level of a couple, from 0 to 3. */
  level?: number;
  word?: string;
}

/** The name under which each kind is pushed to rooms. */
export const noticePushNames = {
  package: "room.emperor.notice",
  box: "room.box.notice",
  "cp-match": "room.cp.match.notice",
  piece: "room.piece.notice",
} as const satisfies Record<Notice["type"], string>;

/** Two users who have chosen each other, as everybody in their room sees it. */
export interface Couple {
  user_a: { name: string; icon: string };
  user_b: { name: string; icon: string };
  level: number;
  /** When they chose each other, in seconds. */
  dateline: number;
  rname: string;
  word: string;
  /** The worth of the gifts to both, in whole coins. */
  package: number;
}

declare module "./room" {
  interface RoomPushes extends Record<(typeof noticePushNames)[Notice["type"]], Notice> {}
}
