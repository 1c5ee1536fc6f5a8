import type { BoxGrade } from "./gifts";
import { maxTextLength, truthMessageTypes } from "./im";
import type { OrderState } from "./orders";
import { flag, number, type RequestFieldsOf, type RequestSchema, type Serial, text } from "./requestSchema";

export const emoteKinds = ["emoji", "magic", "yellow", "gif", "dan", "custom"] as const;
export const packetKinds = ["package", "group-package"] as const;

/** The app's own kinds of messages, by the `type` in their `extra`. Any user can send one, so readers check each field. */
export const extraKinds = [
  ...emoteKinds,
  ...packetKinds,
  ...truthMessageTypes,
  ...["gift", "greet", "invite_fleet", "invite_room", "phone", "live", "game", "game.response", "order"],
  ...["auto-chat", "auto-chat-answer", "auto-chat-reply", "auto-chat-user-service", "auto-chat-vote"],
] as const;
export type ExtraKind = (typeof extraKinds)[number];

/** Notices, orders and red envelopes cannot be recalled: the money would wait for a message that is gone. */
export const isUnrecallable = (type: unknown, kind: unknown) =>
  type === "info" || kind === "order" || packetKinds.some((packet) => packet === kind);

export interface EmoteExtra {
  type: (typeof emoteKinds)[number];
  /** The emote's key, or the storage path of a custom emote. */
  icon: string;
  width?: number;
  height?: number;
}

export const giftTypes = ["normal", "fullscreen"] as const;

export interface GiftExtra {
  type: "gift";
  giftId: number;
  giftNum: number;
  /** The size of the gift's animation archive, in bytes. */
  giftSize: number;
  giftWithEnd: number;
  giftName: string;
  giftType: (typeof giftTypes)[number];
  /** The box that the gift came out of. */
  boxType?: BoxGrade;
}

export interface GreetExtra {
  type: "greet";
  pic: string;
}

/** The extra data of a notice in a group or family, such as that a member has left. */
export interface CommunityEventExtra {
  /** The user who caused the notice, or 0. */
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
  /** The label on the room's picture, or "". */
  prefix: string;
  tagName: string;
  name: string;
  rid: number;
}

export interface GameExtra {
  type: "game";
  icon: string;
  name: string;
  /** The id of this invitation. */
  rid: string;
  /** When the invitation was made, in seconds. */
  time: number;
  /** Sent back with the response to the invitation. */
  token: string;
  /** 3: accepted at once, because the receiver had already invited the sender to the same lobby. */
  state?: number;
}

/** Tells both users the response to an invitation. `value`: 2 is no, 3 is yes. */
export interface GameResponse {
  type: "game.response";
  rid: string;
  value: number;
}

export interface HelpTopicCard {
  id: number;
  subject: string;
}

export interface TopicsExtra {
  type: "auto-chat" | "auto-chat-answer";
  list: HelpTopicCard[];
}

export interface AgentExtra {
  type: "auto-chat-user-service";
  token: string;
}

export const helpRatings = ["yes", "no"] as const;

export interface HelpRatingExtra {
  type: "auto-chat-vote";
  /** The help desk's conversation that is rated. */
  sid: string;
}

/** Asks the buyer whether the service may begin. */
export interface OrderExtra {
  type: "order";
  id: Serial;
  dialog: number;
}

/** In an "info" message between buyer and companion: the order's new state. */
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

/** An order that companions may take. The names of its fields contain dots. */
export interface OpenOrderExtra {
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
  /** 1 if the receiver is the companion, 0 if he is the buyer. */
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
  /** The companion if the receiver is the buyer, else the buyer. */
  user: { icon: string };
}

export const questions = () => {
  /** The uid of the help desk. */
  const service = number;
  /** The message's `messageUId`. */
  const uuid = text(200);
  return {
    "game/inviteResponse": { messageId: number, value: flag, token: text(100) },
    "auto/list": { keyword: text(maxTextLength), service },
    "auto/reply": { id: number, service },
    "auto/service": { service, token: text(100) },
    "auto/check": { uuid },
    "auto/vote": { uuid, sid: text(100), ok: flag },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "game/inviteResponse": { messageId: number; value: number };
    "auto/list": HelpTopicCard[];
    "auto/reply": Nothing;
    "auto/service": Nothing;
    /** The rating of the conversation, if there is one. */
    "auto/check": (typeof helpRatings)[number] | undefined;
    "auto/vote": Nothing;
  }
  interface ReplyExtras {
    "auto/list": { keyword: string };
  }
}
