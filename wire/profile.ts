import { type Asks, id, maybe, number, one, type QuestionsOf, type Serial, serial, text } from "./questions";
import type { RoomType } from "./room";
import type { Video } from "./videos";

/** Of one person, beside his portrait. */
export const mostPhotos = 6;

/** `profile/home/`: somebody as the asker may see him. */
export interface Profile {
  uid: number;
  name: string;
  icon: string;
  /** Paths in the storage, in the order they are shown. */
  photos: string[];
  /** Above 0: the asker follows him. */
  follow: number;
  /** Above 0 a closed account: 1 under review, 2 and 3 muted, 1000 pausing, all else banned. */
  deleted: number;
  role: number;
  /** How the asker calls him. */
  mark_name: string;
  sign: string;
  /** Noble, from 1 to 5. */
  title: number;
  vipLevel: number;
  /** 1 is a man, 2 a woman. */
  sex: number;
  /** "1999-12-31" */
  birthday: string;
  city: string;
  /** A code of the table of jobs; 0 where none is told. */
  job: number;
  /** The house has checked what he says of himself, and for what. */
  authentication: number;
  authenticationSign: string;
  /** How popular he is, as in the ranking. */
  authenticationScore: number;
  /** How many guard him, and the highest of them. */
  defend: number;
  defendMax?: { defend: number; icon: string; num: number };
  /** Serves somebody now. */
  service_busy: number;
  /** 0 while he is there. */
  online_status: number;
  /** In seconds; 0 for who was never here. */
  online_dateline: number;
  online_dateline_diff: string;
  /** The voice room that he is in. Its `uid` is the room's number. */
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
  /** The family that he belongs to. `in`: the asker does too. */
  fleet?: { gid: number; in: number; icon: string; name: string; total: number };
  interest: { name: string }[];
  /** What he was given, by the good's id. */
  gifts: { gid: number; name: string; num: number }[];
  /** Takes no orders now. */
  service_pause: number;
  skill: Skill[];
  /** How good a companion he is, from 0 to 5. */
  credit_god_level: number;
  /** What he can be challenged to, and how many he has played and won. */
  games: Duel[];
  game_complete: number;
  game_success: number;
  videos: Video[];
  /** Of the game that the room in question plays, else of all games that he plays. */
  game_history: Record<string, number | string>;
  /** His account in the outside game that the room in question is about. */
  game?: { gameZone: string; gameId: string };
}

export interface Duel {
  id: string;
  name: string;
  icon: string;
}

/** `profile/creditTip`: what a companion's guests say of him, and of all others. */
export interface CreditTip extends Record<`score${1 | 2 | 3}` | `scorev${1 | 2 | 3}`, number> {
  credit_level: number;
  ordernum: number;
  /** In percent. */
  orderper: number;
}

/** What a companion offers. */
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

/** `account/info`: what somebody may change of himself. */
export interface OwnProfile {
  name: string;
  icon: string;
  /** A new face that is still being looked at. */
  tmp_icon: string;
  sign: string;
  birthday: string;
  job: number;
  sex: number;
  photos: { id: Serial; path: string }[];
}

/** What somebody may change of himself, one by one. */
/** Whether the asker has turned somebody away. */
export const blockStates = ["block", ""] as const;
export const ownFields = ["name", "sex", "birthday", "sign", "job"] as const;
export type OwnField = (typeof ownFields)[number];

export const questions = () => {
  const anybody = { uid: number }; // out of a link it may be nobody's: the answer says so
  return {
    /** `rid`: the room in question. */
    "profile/home": { ...anybody, rid: maybe(number), version: maybe(number) },
    "profile/creditTip": anybody,
    "account/edit": { key: one(...ownFields), value: text(1000) },
    "photo/delete": { id: serial },
    "block/is": anybody,
    "block/action": { uid: id, type: one("block", "unblock") },
    /** An empty name takes the mark away. */
    "account/mark": { target: id, name: text(200) },
    /** `type`: which of six reasons, from 1 on. `photo`: paths of pictures, in JSON. */
    "cloud/report": { to: id, type: number, desc: text(500), photo: text(5000) },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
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
