import { type Asks, id, maybe, number, one, type QuestionsOf } from "./questions";

/** Somebody, or a group, in one of the lists of `friend/data`. */
export interface Friend {
  uid: number;
  name: string;
  /** How the asker calls this user. */
  mark: string;
  icon: string;
  sign: string;
  tag: string;
  sex: number;
  title: number;
  online: number;
  /** In seconds; 0 for who was never here. */
  online_dateline: number;
  online_dateline_diff: string;
  /** New since the list was last looked at. */
  redpoint: number;
  /** The voice room that the user is in, 0 without one, and what kind it is. */
  room: number;
  roomicon: string;
  room_prefix: string;
  /** Of a group. */
  members?: { icon: string }[];
}

export const questions = () =>
  ({
    "friend/data": { type: one("friend", "follow", "fans", "group"), page: maybe(number), pageSize: maybe(number) },
    "friend/follow": { uid: id },
    "friend/unfollow": { uid: id },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "friend/data": Friend[];
    /** Whose messages are no strangers'. */
    "friend/familiar": number[];
    "friend/follow": Nothing;
    "friend/unfollow": Nothing;
  }
}
