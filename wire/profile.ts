import {
  enumOf,
  id,
  number,
  optionalField,
  type RequestFieldsOf,
  type RequestSchema,
  type Serial,
  serial,
  text,
} from "./requestSchema";
import type { RoomType } from "./room";
import type { Video } from "./videos";

/** The most photos that a user can have, not counting the portrait. */
export const maxPhotos = 6;

/** `profile/home`: a user, as the requesting user may see him. */
export interface Profile {
  uid: number;
  name: string;
  icon: string;
  /** Paths in the storage, in display order. */
  photos: string[];
  /** Above 0: the requesting user follows this one. */
  follow: number;
  /** Above 0: the profile is closed. 1: in review, 2 and 3: muted, 1000: paused, all else: banned. */
  deleted: number;
  role: number;
  /** The nickname that the requesting user has given this one. */
  mark_name: string;
  sign: string;
  /** The noble title, from 1 to 5; 0 for none. */
  title: number;
  vipLevel: number;
  /** 1 is male, 2 female. */
  sex: number;
  /** "1999-12-31" */
  birthday: string;
  city: string;
  /** A code from the table of jobs; 0 if unknown. */
  job: number;
  /** Above 0: verified by the service. `authenticationSign` says as what. */
  authentication: number;
  authenticationSign: string;
  /** The person's popularity, as in the ranking. */
  authenticationScore: number;
  /** The number of the person's guards, and the highest one. */
  defend: number;
  defendMax?: { defend: number; icon: string; num: number };
  /** Above 0: the person is serving an order now. */
  service_busy: number;
  /** 0: online. */
  online_status: number;
  /** When the person was last online, in seconds; 0 for never. */
  online_dateline: number;
  online_dateline_diff: string;
  /** The voice room that the person is in. `uid` is the room's id. */
  room?: {
    uid: number;
    name: string;
    icon: string;
    prefix: string;
    tag: string;
    types: RoomType;
    boss_uid: number;
    online_num: number;
    real: number;
  };
  /** The person's family. `in`: the requesting user is also a member. */
  fleet?: { gid: number; in: number; icon: string; name: string; total: number };
  interest: { name: string }[];
  /** The gifts that the person has received. */
  gifts: { gid: number; name: string; num: number }[];
  /** Above 0: the person takes no orders now. */
  service_pause: number;
  skill: Skill[];
  /** The person's rating as a companion, from 0 to 5. */
  credit_god_level: number;
  /** The games to which the person can be invited, and how many games he has played and won. */
  games: DuelRecord[];
  game_complete: number;
  game_success: number;
  videos: Video[];
  /** The person's record in the game of the room `rid`, else in all games. */
  game_history: Record<string, number | string>;
  /** The person's account in the outside game of the room `rid`. */
  game?: { gameZone: string; gameId: string };
}

export interface DuelRecord {
  id: string;
  name: string;
  icon: string;
}

/** `profile/creditTip`: a companion's average scores (`score…`), and those of all companions (`scorev…`). */
export interface CreditTip extends Record<`score${1 | 2 | 3}` | `scorev${1 | 2 | 3}`, number> {
  credit_level: number;
  ordernum: number;
  /** The share of completed orders, in percent. */
  orderper: number;
}

/** A skill that a companion offers. */
export interface Skill {
  cid: number;
  name: string;
  icon: string;
  _level: string;
  /** How often it was ordered. */
  num: number;
  /** In whole cents. */
  _price: { price: number; cheap: number }[];
}

/** `account/info`: the user's own profile, for editing. */
export interface OwnProfile {
  name: string;
  icon: string;
  /** A new portrait that is still in review. */
  tmp_icon: string;
  sign: string;
  birthday: string;
  job: number;
  sex: number;
  photos: { id: Serial; path: string }[];
}

/** "block": the requesting user has blocked this one. */
export const blockStates = ["block", ""] as const;
/** The fields of a profile that `account/edit` changes, one at a time. */
export const editableProfileFields = ["name", "sex", "birthday", "sign", "job"] as const;
export type EditableProfileField = (typeof editableProfileFields)[number];

export const questions = () => {
  const anybody = { uid: number }; // from a link: the response says if there is no such user
  return {
    /** `rid`: the room in which the profile is opened. */
    "profile/home": { ...anybody, rid: optionalField(number), version: optionalField(number) },
    "profile/creditTip": anybody,
    "account/edit": { key: enumOf(...editableProfileFields), value: text(1000) },
    "photo/delete": { id: serial },
    "block/is": anybody,
    "block/action": { uid: id, type: enumOf("block", "unblock") },
    /** Gives a user a nickname. An empty one removes it. */
    "account/mark": { target: id, name: text(200) },
    /** `type`: one of six reasons, from 1 on. `photo`: paths of pictures, as a JSON list. */
    "cloud/report": { to: id, type: number, desc: text(500), photo: text(5000) },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/info": OwnProfile;
    "account/edit": Nothing;
    "photo/delete": Nothing;
    "profile/home": Profile;
    "profile/creditTip": CreditTip;
    "block/is": (typeof blockStates)[number];
    "block/action": Nothing;
    "account/mark": Nothing;
    "cloud/report": Nothing;
  }
}
