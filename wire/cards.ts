import type { Grade } from "./gifts";
import { longestText, trueWords } from "./im";
import type { OrderState } from "./orders";
import { type Asks, flag, number, type QuestionsOf, type Serial, text } from "./questions";

export const emoteKinds = ["emoji", "magic", "yellow", "gif", "dan", "custom"] as const;
export const packetKinds = ["package", "group-package"] as const;

/** The app's own kinds of messages, by the `type` in their `extra`. Anybody may have written one: readers take each word for itself. */
export const extraKinds = [
  ...emoteKinds,
  ...packetKinds,
  ...trueWords,
  ...["gift", "greet", "invite_fleet", "invite_room", "phone", "live", "game", "game.response", "order"],
  ...["auto-chat", "auto-chat-answer", "auto-chat-reply", "auto-chat-user-service", "auto-chat-vote"],
] as const;
export type ExtraKind = (typeof extraKinds)[number];

/** What has happened is nobody's word to take back: money would wait for a line that nobody can tap any more. */
export const isDeed = (type: unknown, kind: unknown) =>
  type === "info" || kind === "order" || packetKinds.some((packet) => packet === kind);

export interface EmoteExtra {
  type: (typeof emoteKinds)[number];
  /** The emote's key, or a custom one's path in the storage. */
  icon: string;
  width?: number;
  height?: number;
}

export const giftTypes = ["normal", "fullscreen"] as const;

export interface GiftExtra {
  type: "gift";
  giftId: number;
  giftNum: number;
  /** Of its archive, in bytes. */
  giftSize: number;
  giftWithEnd: number;
  giftName: string;
  giftType: (typeof giftTypes)[number];
  /** It came out of such a box. */
  boxType?: Grade;
}

export interface GreetExtra {
  type: "greet";
  pic: string;
}

/** Of the lines that tell of a group's or family's steps. */
export interface StepExtra {
  /** Who took it, or 0. */
  by: number;
}

export interface FleetExtra {
  type: "invite_fleet";
  icon: string;
  name: string;
  groupId: number;
}

export interface RoomExtra {
  type: "invite_room";
  icon: string;
  /** On the room's picture, or "". */
  prefix: string;
  tagName: string;
  name: string;
  rid: number;
}

export interface GameExtra {
  type: "game";
  icon: string;
  name: string;
  /** Of this one invitation. */
  rid: string;
  /** When it was made, in seconds. */
  time: number;
  /** The answer must bring it. */
  token: string;
  /** 3: the other one had asked for the same game. */
  state?: number;
}

/** Tells both sides what became of an invitation: 2 is no, 3 is yes. */
export interface GameResponse {
  type: "game.response";
  rid: string;
  value: number;
}

export interface Topic {
  id: number;
  subject: string;
}

export interface TopicsExtra {
  type: "auto-chat" | "auto-chat-answer";
  list: Topic[];
}

export interface AgentExtra {
  type: "auto-chat-user-service";
  token: string;
}

export const votes = ["yes", "no"] as const;

export interface VoteExtra {
  type: "auto-chat-vote";
  /** The talk that is judged. */
  sid: string;
}

/** Asks whether an order may begin. */
export interface OrderExtra {
  type: "order";
  id: Serial;
  dialog: number;
}

/** Of an "info" between the two of an order: what has become of it. */
export interface OrderInfoExtra {
  type: "order";
  id: Serial;
  state: OrderState;
}

export interface PacketExtra {
  type: (typeof packetKinds)[number];
  id: Serial;
  description?: string;
}

export interface PlaceExtra {
  lng: number;
  lat: number;
  poi: string;
}

/** An order that companions may take. Its keys hold dots. */
export interface GrabExtra {
  "order.id": Serial;
  "order.category": string;
  "order.description": string;
  "order.icon"?: string;
  "order.cid": string;
  "order.dateline": number;
  "room.rid": number;
  "room.name": string;
  "profile.icon": string;
  "profile.name": string;
  "profile.title": number;
  "profile.age": number;
  "profile.sex": number;
}

export interface OrderNoticeExtra {
  id: Serial;
  /** 1 for the companion, 0 for who ordered. */
  god: number;
  config: {
    name: string;
    icon?: string;
    cid: string;
    begin_time: number;
    num: number;
    uint: string;
    state: OrderState;
    /** In whole cents. */
    price: number;
    version: number;
    money: number;
    money_subsidy: number;
  };
  /** The other side. */
  user: { icon: string };
}

export const questions = () => {
  /** The help desk that is asked. */
  const service = number;
  /** The message's `messageUId`. */
  const uuid = text(200);
  return {
    "game/inviteResponse": { messageId: number, value: flag, token: text(100) },
    "auto/list": { keyword: text(longestText), service },
    "auto/reply": { id: number, service },
    "auto/service": { service, token: text(100) },
    "auto/check": { uuid },
    "auto/vote": { uuid, sid: text(100), ok: flag },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "game/inviteResponse": { messageId: number; value: number };
    "auto/list": Topic[];
    "auto/reply": Nothing;
    "auto/service": Nothing;
    /** How the talk was judged; nothing while it was not. */
    "auto/check": (typeof votes)[number] | undefined;
    "auto/vote": Nothing;
  }
  interface Beside {
    "auto/list": { keyword: string };
  }
}
