import { enumOf, number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/**
 * The protocol between a device's messenger and the messaging service: JSON over a websocket at `/im`. The service
 * keeps a log for each account. A device names the last entry that it has stored and gets the entries after it,
 * page by page, so no message is lost or delivered twice if a connection breaks or a browser's page is closed.
 */

export const conversationTypes = ["private", "group"] as const;
export type ConversationType = (typeof conversationTypes)[number];

interface Sender {
  id: string;
  name: string;
  portraitUri: string;
}

/** The types of content. An "info" stands in the middle of a chat, a "rcnotify" replaces a recalled message. */
export const contentTypes = ["text", "info", "image", "voice", "map", "rcnotify"] as const;

/** The content of a message. Users write it, so readers check each field; only `user` is filled in by the service. */
export interface ImContent {
  /** One of `contentTypes`. */
  type?: string;
  content?: string;
  /** For the app's own kinds of messages: their data as JSON. */
  extra?: string;
  user?: Sender;
  /** An image's path on the service, and a thumbnail as a data URL. */
  imageUrl?: string;
  thumb?: string;
  /** A voice message's path on the service, and its length in seconds. */
  uri?: string;
  duration?: number;
  /** A command's name. */
  name?: string;
  data?: string;
}

export interface Message {
  /** Created by the sending device, beginning with the account's id. If sent again, it stays one message. */
  messageUId: string;
  conversationType: ConversationType;
  /** The chat as the reader sees it: the id of the other person, or of the group. */
  targetId: string;
  title: string;
  senderUserId: string;
  sentTime: number;
  /** "RC:CmdMsg" is a command, which only the service sends. */
  objectName: string;
  content: ImContent;
  /** Set if the account has already read this message on another device. */
  read?: true;
}

export type LogEntry = { seq: number } & (
  | { message: Message }
  | { recalled: Pick<Message, "messageUId" | "content"> }
  /** The other person has read all messages up to this time. */
  | { receipt: { targetId: string; time: number } }
);

/** The names of commands, which are messages for the app and not for the user. */
export type CommandName =
  | "sync"
  | "kick.out"
  | "domain.change"
  | "juveniles.end"
  | "friend.change"
  | "group.change"
  | "leavel"
  | "order.state"
  | "chat.warning"
  | "chat.gift"
  | "chat.package"
  | "group.package"
  | "group.package.notify"
  | "group.package.change";

/** The longest text message, in characters. */
export const maxTextLength = 5000;

/** The requests of a device, by their `op`. Each carries an `id`, which the response repeats. */
export interface ImRequestFields {
  login: { token: string };
  /**
   * Requests the page after the entry `since`. A new device sends -1 and gets
   * the newest page. The response's code `more` means that there are more pages.
   */
  sync: { since: number };
  /** Requests the page before this entry. */
  past: { before: number };
  send: Pick<Message, "messageUId" | "conversationType" | "targetId" | "content">;
  recall: { messageUId: string };
  /**
   * Marks a chat as read. `upTo`: the last entry when the user looked. `receipt`:
   * the time up to which the other person is told that his messages were read.
   */
  seen: { conversationType: ConversationType; targetId: string; upTo: number; receipt: number };
  ping: object;
}
export type ImRequest = { [Op in keyof ImRequestFields]: { id: number; op: Op } & ImRequestFields[Op] }[keyof ImRequestFields];

/** New entries, or a requested page, which comes before the response to its request. */
export interface LogPage {
  log: LogEntry[];
  /** The device now has everything up to this entry, even if the last ones were old commands, which are left out. */
  upTo?: number;
  /** Only of a page that `past` requested: where the page before it ends, or 0 if there is none. */
  past?: number;
  /** The chats that this account has read on other devices since the device's last entry. */
  seen?: Pick<Message, "conversationType" | "targetId">[];
}
/** What the service sends: a response, or entries. `now`: its clock, in the responses to a login and to pings. */
export type ImServerMessage = { id: number; code?: number; uid?: number; now?: number } | LogPage;

/** The codes in responses of the messaging service. Clients have texts for most of the errors. */
export const imErrorCodes = {
  blocked: 405,
  /** More than five messages within a second. */
  tooMany: 20604,
  notMember: 22406,
  muted: 22408,
  /** The time in which a message can be recalled is over. */
  tooLate: 25101,
  /** The message is too large, or of a kind that users may not send. */
  unfit: 30016,
  unknownToken: 31004,
  banned: 31009,
  /** The account has logged in on another device. */
  usedElsewhere: 31010,
  /** No error: there are more pages. A client that does not know this code reconnects to get them. */
  more: 1,
  // set by the device itself
  noLine: 30001,
  noAnswer: 30003,
  /** The file is damaged or too large, so that another try would fail as well. */
  damaged: 30101,
  tooLarge: 30102,
} as const;

/** The websocket's close code when the account has logged in on another device. */
export const usedElsewhereCloseCode = 4006;

/** The truth game: three kinds of questions with given answers, an open question, and an answer. */
export const truthMessageTypes = [
  "true_word_normal",
  "true_word_private",
  "true_word_private_invite",
  "true_word_open",
  "true_word_answer",
] as const;

/** A question of the truth game with its answers, as a message carries it. */
export type TruthQuestion = { type: (typeof truthMessageTypes)[number]; content: string } & Partial<
  Record<`answer${1 | 2 | 3 | 4}`, string>
>;

export const questions = () => {
  const conversationType = enumOf(...conversationTypes);
  const type = enumOf(...truthMessageTypes);
  return {
    "cloud/token": { env: optionalField(enumOf("prod")) },
    "question/get": { targetId: number, conversationType, type },
    /** `content`: the chosen answer. */
    "question/answer": { senderId: number, type, content: text(1000), conversationType },
    /** `rid`: the lobby for another game, after the first has ended. */
    "game/invite": { targetId: number, gameId: text(20), rid: optionalField(text(50)) },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "cloud/token": { token: string; uid: number };
    /** Nothing while the last question is still unanswered. */
    "question/get": TruthQuestion | undefined;
    "question/openquestion": { content: string };
    "question/answer": Nothing;
    "game/invite": Nothing;
  }
  interface ReplyExtras {
    "game/invite": { extra: object; name: string };
  }
}
