import type { Skill } from "./profile";
import { number, type RequestFieldsOf, type RequestSchema, type Serial, serials } from "./requestSchema";

/** A picture that the user has added to the emotes. */
interface CustomEmote {
  id: Serial;
  /** A path in the storage. */
  icon: string;
}

/** A small game for two, which is started from a chat. */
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
  /** Whether the user may write, and if not, why. */
  ok: boolean;
  msg: string;
  /** When the user's mute ends, in seconds. 0: not muted, or without end. */
  forbidden: number;
  /** The family's room, or 0. */
  roomId: number;
  /** How many people want to join. 0 for members who cannot admit them. */
  num: number;
}

export const questions = () =>
  ({
    "account/delusercustomemote": { data: serials(100) },
    "profile/skillList": { uid: number },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/getusercustomemote": CustomEmote[];
    "account/delusercustomemote": Nothing;
    "game/list": ChatGame[];
    "profile/skillList": Skill[];
  }
}
