import { type Asks, maybe, number, one, type QuestionsOf, text } from "./questions";

/**
 * Between a device's messenger and the messaging service: JSON over a websocket at `/im`.
 * The service keeps a log for each account. A device names the last entry it has stored and gets what came after it,
 * page by page, so nothing is lost or comes twice, whenever a line or a browser's page dies.
 */

export const conversationTypes = ["private", "group"] as const;
export type ConversationType = (typeof conversationTypes)[number];

interface Sender {
  id: string;
  name: string;
  portraitUri: string;
}

/** What a message is. A "info" stands in the middle of a chat, a "rcnotify" in the place of one that was taken back. */
export const contentTypes = ["text", "info", "image", "voice", "map", "rcnotify"] as const;

/** Written by anybody, so each reader takes from it only what it can use. The service puts in the true `user`. */
export interface Content {
  /** One of `contentTypes`. */
  type?: string;
  content?: string;
  /** JSON text of the app's own kinds of messages. */
  extra?: string;
  user?: Sender;
  /** Of an image: its address below the service, and a small picture as a data address. */
  imageUrl?: string;
  thumb?: string;
  /** Of a voice: its address below the service, and its length in seconds. */
  uri?: string;
  duration?: number;
  /** Of a command. */
  name?: string;
  data?: string;
}

export interface Message {
  /** Made by the sending device, which begins it with its account's id: sent again, it is still one message. */
  messageUId: string;
  conversationType: ConversationType;
  /** As the reader sees it: the other person, or the group. */
  targetId: string;
  title: string;
  senderUserId: string;
  sentTime: number;
  /** "RC:CmdMsg" is a command: only the service itself sends those. */
  objectName: string;
  content: Content;
  /** This account has seen it already, on another device. */
  read?: true;
}

export type Entry = { seq: number } & (
  | { message: Message }
  | { recalled: Pick<Message, "messageUId" | "content"> }
  /** The other one has read up to this time. */
  | { receipt: { targetId: string; time: number } }
);

/** What a command, a message that nobody reads, tells a device: of the account, of a call, of orders, of gifts and envelopes. */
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

/** Of a text that people write, in characters. */
export const longestText = 5000;

/** What a device asks. Each question carries an `id`, which its answer brings back. */
export interface ImQuestions {
  login: { token: string };
  /** A page of what came after this entry; on a new device, with -1, the newest page. `more` in its answer asks for the next. */
  sync: { since: number };
  /** The page before this entry. */
  past: { before: number };
  send: Pick<Message, "messageUId" | "conversationType" | "targetId" | "content">;
  recall: { messageUId: string };
  /** `upTo`: the last entry that was there when its user looked. `receipt`: the time up to which the other one may know. */
  seen: { conversationType: ConversationType; targetId: string; upTo: number; receipt: number };
  ping: object;
}
export type Question = { [Op in keyof ImQuestions]: { id: number; op: Op } & ImQuestions[Op] }[keyof ImQuestions];

/** Entries come as they are written, and in pages, which stand before the answers to their questions. */
export interface Page {
  log: Entry[];
  /** With this page the device has all up to here, also where the last lines were commands of long ago. */
  upTo?: number;
  /** Of a page of the past: where the one before it ends; 0 when there is none. */
  past?: number;
  /** What this account has looked at elsewhere since the device's last entry. */
  seen?: Pick<Message, "conversationType" | "targetId">[];
}
/** `now`: the service's clock, in the responses to a login and to pings. */
export type Told = { id: number; code?: number; uid?: number; now?: number } | Page;

/** Why something was not done, in the numbers for which clients have texts. */
export const failures = {
  blocked: 405,
  /** More than five within a second. */
  tooMany: 20604,
  notMember: 22406,
  muted: 22408,
  /** To take a message back. */
  tooLate: 25101,
  /** Too large, or nothing that people may send. */
  unfit: 30016,
  unknownToken: 31004,
  banned: 31009,
  /** The account went to another device. */
  usedElsewhere: 31010,
  /** There are more pages. A device whose program knows none comes back for them on a new line. */
  more: 1,
  // a device says these by itself
  noLine: 30001,
  noAnswer: 30003,
} as const;

/** The line ends with this code when the account went to another device. */
export const movedToOtherDevice = 4006;

/** Questions that want the truth, then such a one without answers to choose from, and what was answered. */
export const trueWords = [
  "true_word_normal",
  "true_word_private",
  "true_word_private_invite",
  "true_word_open",
  "true_word_answer",
] as const;

/** A question with its answers, as a message carries it. */
export type TrueWord = { type: (typeof trueWords)[number]; content: string } & Partial<Record<`answer${1 | 2 | 3 | 4}`, string>>;

export const questions = () => {
  const conversationType = one(...conversationTypes);
  const type = one(...trueWords);
  return {
    "cloud/token": { env: maybe(one("prod")) },
    "question/get": { targetId: number, conversationType, type },
    /** `content`: the answer that was chosen. */
    "question/answer": { senderId: number, type, content: text(1000), conversationType },
    /** `rid`: where two who have just played meet again. */
    "game/invite": { targetId: number, gameId: text(20), rid: maybe(text(50)) },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "cloud/token": { token: string; uid: number };
    /** Nothing while the last question waits for its answer. */
    "question/get": TrueWord | undefined;
    "question/openquestion": { content: string };
    "question/answer": Nothing;
    "game/invite": Nothing;
  }
  interface Beside {
    "game/invite": { extra: object; name: string };
  }
}
