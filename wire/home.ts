import { number, optionalField, type RequestFieldsOf, type RequestSchema, type Serial, serial, text } from "./requestSchema";

/** "wait": a seat is free. */
export const teamStates = ["wait", "full"] as const;

/** A room in which people play a game together. All fields are texts, also the numbers. */
export interface TeamRoom {
  rid: string;
  /** The room's owner. */
  uid: string;
  /** When the room opened, in seconds. */
  timestamp: string;
  status: (typeof teamStates)[number];
  /** The game, with a leading "#". */
  top_category_text: string;
  sub_category_text: string;
  third_category_text: string;
  room_icon: string;
  room_name: string;
  boy_num: string;
  girl_num: string;
  user_name: string;
  /** The colour of the game's tag, "#rrggbb". */
  color: string;
}

/** `match/homelist`: all rooms, newest first, or the changes since the requested snapshot. */
export interface TeamRoomsReply {
  data: { snapshot_id: Serial; match_list: TeamRoom[] };
  /** Fields beside `data`. In a list of changes, new rooms come oldest first. */
  beside: { diff: TeamRoom[]; delete: string[]; is_all: boolean };
}

/** `match/top`: a game with player matching, and how many play it now. */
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

/** `home/banner`: an activity of the community. */
export interface HomeActivity {
  id: number;
  title: string;
  icon: string;
  data: string;
  url: string;
  type: (typeof activityTypes)[number];
  /** In seconds. */
  dateline: number;
}

export const questions = () =>
  ({
    /** `browseUids`: a JSON list. */
    "home/friendnew": { version: optionalField(number), page: optionalField(number), browseUids: optionalField(text(5000)) },
    "invite/banner": { uid: optionalField(number) },
    /** `snapshot_id` 0: all rooms. */
    "match/homelist": { snapshot_id: serial },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "home/friendnew": unknown[];
    "home/banner": HomeActivity[];
    "invite/banner": ActivityBanner;
    "match/homelist": TeamRoomsReply["data"];
    "match/top": GameEntry[];
  }
  interface ReplyExtras {
    /** `ok`: an app store is reviewing this build. */
    "home/friendnew": { ok: boolean };
    "match/homelist": TeamRoomsReply["beside"];
  }
}
