/** A room whose people play a game together. Texts throughout, also its numbers. */
export interface TeamRoom {
  rid: string;
  /** Its owner. */
  uid: string;
  /** When it opened, in seconds. */
  timestamp: string;
  /** "wait" while a seat is free. */
  status: "wait" | "full";
  /** What is played, after a "#". */
  top_category_text: string;
  sub_category_text: string;
  third_category_text: string;
  room_icon: string;
  room_name: string;
  boy_num: string;
  girl_num: string;
  user_name: string;
  /** Of the game's tag, "#rrggbb". */
  color: string;
}

/** `match/homelist`: all rooms, newest first, or what has changed since the snapshot that was named. */
export interface TeamRooms {
  data: { snapshot_id: number; match_list: TeamRoom[] };
  /** Beside `data`. In a list of changes the new rooms come oldest first. */
  beside: { diff: TeamRoom[]; delete: string[]; is_all: boolean };
}

/** `match/top`: a game that people are matched for, and how many play it now. */
export interface GameEntry {
  top_category: string;
  top_category_name: string;
  online_num: number;
}

/** `invite/banner`: the picture above the rooms, and the page behind it. */
export interface ActivityBanner {
  icon: string;
  url: string;
}

/** `home/banner`: one of the house's activities. */
export interface Activity {
  id: number;
  title: string;
  icon: string;
  data: string;
  url: string;
  type: "app" | "web";
  /** In seconds. */
  dateline: number;
}

/** `match/option`: what one can wish for when players of a game are looked for. `chosen` is what this person wished for last. */
export interface MatchOption {
  top_category: { id: string; top_category_name: string };
  sub_category: { id: string; sub_category_name: string; chosen: boolean }[];
  third_category: { id: string; third_category_name: string; chosen: boolean }[];
  /** So many players may a room call for. */
  need: number[];
}

declare module "./replies" {
  interface Replies {
    "home/friendnew": unknown[];
    "home/banner": Activity[];
    "invite/banner": ActivityBanner;
    "match/homelist": TeamRooms["data"];
    "match/top": GameEntry[];
    "match/option": MatchOption[];
    /** After so many seconds the client offers what others play. */
    "match/match": { wait: number };
    "match/stop": Nothing;
    "match/call": Nothing;
    "match/report": Nothing;
    /** An order room with a free seat for a boss. */
    "room/idleorderroom": number;
    /** A room where a game can be joined at once. */
    "room/idlegameroom": { rid: string };
    "match/exchange": Nothing;
  }
  interface Beside {
    /** `ok`: a store reviews this build. */
    "home/friendnew": { ok: boolean };
    "match/homelist": TeamRooms["beside"];
    /** Why not: "game.require", or "matching", which has `data` as well. */
    "match/match": { error?: string };
    "match/call": { error?: "mode" };
  }
}
