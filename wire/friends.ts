import { enumOf, id, number, optionalField, type RequestFieldsOf, type RequestSchema } from "./requestSchema";

/** A user or a group in one of the lists of `friend/data`. */
export interface Friend {
  uid: number;
  name: string;
  /** The nickname that the requesting user has given this one. */
  mark: string;
  icon: string;
  sign: string;
  tag: string;
  sex: number;
  title: number;
  online: number;
  /** When the user was last online, in seconds; 0 for never. */
  online_dateline: number;
  online_dateline_diff: string;
  /** Above 0: new since the list was last opened. */
  redpoint: number;
  /** The voice room that the user is in, or 0, with its icon and the label of its kind. */
  room: number;
  roomicon: string;
  room_prefix: string;
  /** The members of a group. Not sent for a user. */
  members?: { icon: string }[];
}

export const questions = () =>
  ({
    "friend/data": {
      type: enumOf("friend", "follow", "fans", "group"),
      page: optionalField(number),
      pageSize: optionalField(number),
    },
    "friend/follow": { uid: id },
    "friend/unfollow": { uid: id },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "friend/data": Friend[];
    /** Users whose messages do not count as those of strangers. */
    "friend/familiar": number[];
    "friend/follow": Nothing;
    "friend/unfollow": Nothing;
  }
}
