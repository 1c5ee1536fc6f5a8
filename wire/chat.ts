import type { Skill } from "./profile";
import { type Asks, number, type QuestionsOf, type Serial, serials } from "./questions";

/** A picture that somebody keeps among his emotes. */
interface CustomEmote {
  id: Serial;
  /** A path in the storage. */
  icon: string;
}

/** A small game that two people play out of their chat. */
interface ChatGame {
  id: string;
  name: string;
  icon: string;
}

/** What a chat needs to know of a family. */
export interface FamilyChat {
  uid: number;
  name: string;
  icon: string;
  version: number;
  members: { icon: string }[];
  need_verify: number;
  /** Whether the asker may write, and why not. */
  ok: boolean;
  msg: string;
  /** The end of his mute, in seconds; 0 without one, or without an end. */
  forbidden: number;
  /** The family's room, or 0. */
  roomId: number;
  /** People who ask to join, for those who may let them in. */
  num: number;
}

export const questions = () =>
  ({
    "account/delusercustomemote": { data: serials(100) },
    "profile/skillList": { uid: number },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/getusercustomemote": CustomEmote[];
    "account/delusercustomemote": Nothing;
    "game/list": ChatGame[];
    "profile/skillList": Skill[];
  }
}
