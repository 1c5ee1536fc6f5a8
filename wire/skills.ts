import { number, optionalField, type RequestFieldsOf, type RequestSchema, type Serial, serial } from "./requestSchema";
import type { ServiceType } from "./roomManage";

export const photoTypes = ["image", "video"] as const;

/** A picture or a video with `image` as its cover. Both are paths in the storage. */
export interface SkillPhoto {
  image: string;
  type: (typeof photoTypes)[number];
  path: string;
}

/** A service type that a companion offers for a skill. Numbers are sent as texts. */
export interface SkillServiceOption extends Record<"cid" | "num" | "uint", string> {
  id: Serial;
  type: ServiceType;
  /** The price of one unit, in whole cents. */
  _price: number;
  /** Above 0: the companion's cheapest service type. */
  cheap: number;
}

/** `profile/skill`: what a companion offers in one skill. */
export interface SkillPage {
  uid: number;
  name: string;
  icon: string;
  /** `id` and `cid`: of the service type that is shown first. `pid`: of the skill. */
  id: Serial;
  cid: number;
  pid: number;
  photos: SkillPhoto[];
  skills: SkillServiceOption[];
  /** `audio`: "path:seconds". `score`: the average of all ratings, up to 5. */
  skill: { level: string; audio: string; description: string; tags: { title: string }[]; score: number };
  skill_category: { name: string; icon: string };
  /** Above 0: the companion is serving an order now. */
  service_busy: number;
  /** 0: online. */
  online_status: number;
  online_dateline: number;
  online_dateline_diff: string;
  city: string;
  position: string;
  /** The room that the companion is in, or 0. */
  roomId: number;
}

/** A buyer's rating of an order. Numbers are sent as texts. An anonymous one reveals nothing about the buyer. */
export interface SkillRating
  extends Record<
    "uid" | "name" | "icon" | "star" | "nstardesc" | "desc" | "dateline" | "ordernum" | "orderprice" | "orderuint",
    string
  > {
  tags: string[];
  /** The price of the order, in whole cents. */
  money: number;
}

export interface SkillRatings {
  tagNum: number;
  /** The newest first. */
  tagData: SkillRating[];
  tagHead: { tag: string; num: number }[];
}

/**
 * `profile/skillScoreTip`: how many ratings have each number of stars (`star…`), the companion's
 * three average scores (`score…`), and those of all who offer the same skill (`scorev…`).
 */
interface SkillScore extends Record<`star${1 | 2 | 3 | 4 | 5}` | `score${1 | 2 | 3}` | `scorev${1 | 2 | 3}`, number> {
  /** How many users have ordered this skill from the companion. */
  orderusernum: number;
}

export const questions = () =>
  ({
    /** Requests an offer by its skill (`pid`), or by its own id in lists (`id`). */
    "profile/skill": { uid: number, pid: number, id: serial, fromUid: optionalField(number), version: optionalField(number) },
    /** `id`: of a service type. */
    "order/getSkillVote": { id: serial, v: optionalField(number) },
    "profile/skillScoreTip": { uid: number, cid: number },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "profile/skill": SkillPage;
    "order/getSkillVote": SkillRatings;
    "profile/skillScoreTip": SkillScore;
  }
}
