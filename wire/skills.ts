import { type Asks, maybe, number, type QuestionsOf, type Serial, serial } from "./questions";
import type { ServiceType } from "./roomManage";

export const photoTypes = ["image", "video"] as const;

/** Of a video, `image` is its cover. Both are paths in the storage. */
export interface SkillPhoto {
  image: string;
  type: (typeof photoTypes)[number];
  path: string;
}

/** One way in which somebody serves, in texts. */
export interface SkillWay extends Record<"cid" | "num" | "uint", string> {
  id: Serial;
  type: ServiceType;
  /** What one unit costs, in whole cents. */
  _price: number;
  /** Above 0: no other of his ways costs less. */
  cheap: number;
}

/** `profile/skill`: what a companion offers in one skill. */
export interface SkillPage {
  uid: number;
  name: string;
  icon: string;
  /** Of the way that is shown first, and of the skill. */
  id: Serial;
  cid: number;
  pid: number;
  photos: SkillPhoto[];
  skills: SkillWay[];
  /** `audio`: "path:seconds". `score`: of all ratings, up to 5. */
  skill: { level: string; audio: string; description: string; tags: { title: string }[]; score: number };
  skill_category: { name: string; icon: string };
  /** He serves somebody now. */
  service_busy: number;
  /** As in `Profile`. */
  online_status: number;
  online_dateline: number;
  online_dateline_diff: string;
  city: string;
  position: string;
  /** The room that he is in, or 0. */
  roomId: number;
}

/** What somebody said of an order, in texts. Of one who wants no name nothing tells who he is. */
export interface SkillRating
  extends Record<
    "uid" | "name" | "icon" | "star" | "nstardesc" | "desc" | "dateline" | "ordernum" | "orderprice" | "orderuint",
    string
  > {
  tags: string[];
  /** What the order cost, in whole cents. */
  money: number;
}

export interface SkillRatings {
  tagNum: number;
  /** The newest first. */
  tagData: SkillRating[];
  tagHead: { tag: string; num: number }[];
}

/** `profile/skillScoreTip`: how a companion's ratings spread, with his three scores and those of all who offer the same. */
interface SkillScore extends Record<`star${1 | 2 | 3 | 4 | 5}` | `score${1 | 2 | 3}` | `scorev${1 | 2 | 3}`, number> {
  /** How many people have ordered. */
  orderusernum: number;
}

export const questions = () =>
  ({
    /** Named by its skill, or by the number that lists give an offer. */
    "profile/skill": { uid: number, pid: number, id: serial, fromUid: maybe(number), version: maybe(number) },
    /** `id`: of a way. */
    "order/getSkillVote": { id: serial, v: maybe(number) },
    "profile/skillScoreTip": { uid: number, cid: number },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "profile/skill": SkillPage;
    "order/getSkillVote": SkillRatings;
    "profile/skillScoreTip": SkillScore;
  }
}
