import { type Asks, flag, id, maybe, number, one, type Questions, type QuestionsOf, type Reader, text } from "./questions";

/** "wait" while a seat is free. */
export const teamStates = ["wait", "full"] as const;

/** A room whose people play a game together. Texts throughout, also its numbers. */
export interface TeamRoom {
  rid: string;
  /** Its owner. */
  uid: string;
  /** When it opened, in seconds. */
  timestamp: string;
  status: (typeof teamStates)[number];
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

export const activityTypes = ["app", "web"] as const;

/** `home/banner`: one of the house's activities. */
export interface Activity {
  id: number;
  title: string;
  icon: string;
  data: string;
  url: string;
  type: (typeof activityTypes)[number];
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

/** Why nobody looks for players: first a wish is needed, or somebody looks already. */
export const matchErrors = ["game.require", "matching"] as const;
/** What a call for players needs first. "mode": here people queue for seats. */
export const callNeeds = ["mode"] as const;

export const questions = () => {
  /** A room's number, or the word that stands for none. */
  const roomOr =
    <const None extends string>(none: None): Reader<number | None> =>
    (sent) =>
      one(none)(sent) ?? id(sent);
  /** Ids of `MatchOption`, with commas. */
  const wish = { sub_category: maybe(text(200)), third_category: maybe(text(200)) };
  const category = text(20);
  return {
    /** `browseUids`: a JSON list. */
    "home/friendnew": { version: maybe(number), page: maybe(number), browseUids: maybe(text(5000)) },
    "invite/banner": { uid: maybe(number) },
    /** 0 asks for all rooms. */
    "match/homelist": { snapshot_id: number },
    "match/option": { rid: roomOr("") },
    /** `is_modify`: the asker wants to say anew whom he looks for. */
    "match/match": { uid: maybe(number), top_category: category, ...wish, is_modify: flag, id: maybe(number) },
    /** Ends a person's search, or with a room its call for players. */
    "match/stop": { uid: maybe(number), rid: roomOr(""), top_category: maybe(category) },
    /** "auto": seats may become free for all. Without `need` all free ones are meant. */
    "match/call": {
      version: maybe(number),
      uid: maybe(number),
      rid: id,
      mode: maybe(one("", "auto")),
      top_category: maybe(category),
      ...wish,
      need: maybe(number),
    },
    /** What a seated player does: he can be heard, has turned his phone, has left the app, came back to it. */
    "match/report": { rid: id, mic_state: flag, play_state: flag, screen_state: flag, active: flag },
    "match/exchange": { id: text(50), num: number, rid: roomOr("null") },
    /** `pid`: the skill that companions are looked for. */
    "room/idleorderroom": { pid: maybe(number), type: one("game") },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

/** Whom a room calls. */
export type PlayerCall = Omit<Questions["match/call"], "rid">;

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
    /** "matching" has `data` as well. */
    "match/match": { error?: (typeof matchErrors)[number] };
    "match/call": { error?: (typeof callNeeds)[number] };
  }
}
