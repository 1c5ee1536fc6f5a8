import {
  enumOf,
  flag,
  id,
  number,
  optionalField,
  type RequestFieldsOf,
  type RequestSchema,
  type Serial,
  serial,
  text,
} from "./requestSchema";

/** A boolean in the data of rooms. */
export type Flag = 0 | 1;

export const roomProperties = ["business", "vip", "fleet", "private", "game"] as const;
export const roomTypes = ["normal", "radio", "radio-defend", "order", "auto", "joy", "cp", "cp-love", "private"] as const;
export type RoomType = (typeof roomTypes)[number];
/** The types whose popularity users can raise (`room/addHot`). */
export const boostableRoomTypes: readonly RoomType[] = ["radio-defend", "normal", "joy"];
/** The background pictures of rooms. */
export const roomBackgrounds = ["normal", "friend", "joy", "king", "lol", "music", "radio", "water", "pk", "order"] as const;
export const roomModes = ["auto", "lock"] as const;
/** The steps of a couples' evening. */
export const loveStates = ["wait", "reward", "switch", "result"] as const;
export type LoveState = (typeof loveStates)[number];
/** Whether a seat of a couples' evening is for women. The others are for men. */
export const isGoddessSeat = (position: number) => [1, 2, 5, 6].includes(position);

/** The error code beside the refusal of a locked room. */
export const lockErrors = ["password.require", "password.error"] as const;
/** Sent in place of the refusal's text: the seat is only for guards. */
export const guardRequiredError = "error.defend";

export interface RoomConfig {
  rid: number;
  /** The room's owner. */
  uid: number;
  name: string;
  icon: string;
  /** The room's topic: "king", "chook", "juben", … */
  type: string;
  property: (typeof roomProperties)[number];
  types: RoomType;
  /** Grows with every change, so that clients can ignore an older state. */
  version: number;
  display_message: Flag;
  display_rank: Flag;
  online_num: number;
  real: number;
  reception: Flag;
  paier: Flag;
  background: string;
  /** The end of the countdown, in seconds. */
  counter: number;
  /** The gift counter of the seats: 0 off, 1 running, 2 paused. */
  package: 0 | 1 | 2;
  o_num: number;
  o_duration: number;
  /** "lock": visitors queue for seats. */
  mode: (typeof roomModes)[number];
  /** 1: nine equal seats, the first for the host. 0: the host sits apart from eight seats. */
  nine: Flag;
  cp_state: "" | LoveState;
  cid: number;
  game: string;
  themeSwitchBackground: readonly string[];
}

export interface Seat {
  uid: number;
  position: number;
  lock: Flag;
  forbidden: Flag;
  counter: number;
  package: number;
  name: string;
  icon: string;
  frame: string;
  gameZone: string;
  gameId: string;
  cp_display: Flag;
  cp_target: number;
}

/** The roles in a room, from the most rights to the fewest. */
export const purviews = ["createor", "superadmin", "admin", "normal"] as const;
export type Purview = (typeof purviews)[number];

/** The fields that other areas, such as games, add to a room for all its visitors. */
// biome-ignore lint/suspicious/noEmptyInterface: each area adds to it
export interface RoomStateFields {}

/** Facts that a client gets only with `room/config`. The operation "sync" makes it request them again. */
export interface RoomFactFields {
  match_config: { match: Flag; roles: readonly string[] };
  /** The id of the open order that companions may take, or "". */
  senderId: Serial;
}

/** A room, as one visitor may see it. Games add fields to its configuration and its seats. */
export interface RoomState extends RoomStateFields {
  config: RoomConfig;
  list: Seat[];
  admins: number[];
  wait: number[];
  waitForBoss: number[];
  match: { status: number };
  purview: Purview;
  defends: number[];
}

export interface RoomEntry extends RoomState, RoomFactFields {
  socket: string;
  createor: { uid: number; name: string; icon: string; gameId: string; gameZone: string };
  follow: boolean;
  need_verify: 0 | 1 | 2;
}

/** The event that came with a new state. Those of games begin with "game.". */
export type RoomOperation =
  | { op: "kickout" | "leavelMic" | "forbiddenMic" | "lockMic"; uid: number }
  | { op: "close" | "clearMessage" }
  | { op: "toast"; uid: number | number[] | "all"; message: string }
  | { op: "sync"; uid: number | number[] }
  | { op: "cp-match"; data: object; positions: number[] }
  | { op: keyof GameOperations; [key: string]: unknown };

/** The operations of games. Each game adds its own. */
export interface GameOperations {
  /** A game was ended early. */
  "game.end": true;
}

export interface RoomUpdate extends RoomState {
  _options?: RoomOperation | undefined;
}

export interface RoomChatMessage {
  content: string;
  extra: Record<string, unknown>;
  user?: { id: string; name: string; portraitUri: string };
  /** 1: written while it was the sender's turn in a game. */
  turn?: Flag;
  messageId: Serial;
}

/** A message of the room's websocket: the service's clock in seconds, a response, or an event. */
export type Frame =
  number | { i: number; s: true; data: unknown } | { i: number; s: false; msg: string } | { content: RoomChatMessage | RoomPush };

/** The messages that are pushed to all visitors of a room, by name. */
export interface RoomPushes {
  "room.refersh": RoomUpdate;
  /** `num`: how popular the room looks, as nobles count for many. `people`: how many are there. */
  "Room.Online": { num: number; people?: number };
}
export type RoomPush = { [Name in keyof RoomPushes]: { name: Name; data: RoomPushes[Name] } }[keyof RoomPushes];

/** A visitor in a queue for a seat. */
interface QueueRow {
  uid: number;
  icon: string;
  name: string;
  year: number;
  sex: number;
  vip: number;
  title: number;
  dateline_diff: string;
}

/** The guard levels for a host that the user has or can buy. */
export interface HostGuardOffer {
  to: number;
  name: string;
  /** `position`: the guard's level. `diff`: how long the user still has it, as text. */
  defend: { position: number; diff: string }[];
}

/** What managers can do to a seat, and the settings of the whole room. */
const seatOperations = ["lockMic", "unlockMic", "forbiddenMic", "unforbiddenMic", "package-clear", "timer"] as const;
export type SeatOperation = (typeof seatOperations)[number];
const settingNames = ["counter", "package", "background", "nine", "mode", "display_rank", "reception", "paier"] as const;
export type RoomSettingName = (typeof settingNames)[number];

/** How long a visitor keeps his place after his connection is lost, in milliseconds. */
export const reconnectGraceMs = 21_000;

/**
 * Within this time, in milliseconds, a user who left to pay in another
 * app is led back to the room, and to his seat if it is still free.
 */
export const paymentGraceMs = 15 * 60_000;

/** The message to a user who was seated by a manager. His client may add whether he can be heard. */
export const seatedNoticeText = "你被抱上麦了";

export const questions = () => {
  const room = { rid: number }; // may be 0 from a bad link: the response then says that there is no such room
  const seat = { ...room, position: number };
  return {
    /** `init`: the first request of a visit. */
    "room/config": { ...room, init: optionalField(flag), password: optionalField(text(50)), version: optionalField(number) },
    "room/description": room,
    "room/close": { ...room, deleted: flag },
    "room/getroomstealth": room,
    "room/roomstealth": { ...room, hide: flag },
    "room/addHot": room,
    "room/setting": { ...room, type: enumOf(...settingNames), value: text(50) },
    "room/displayMessage": { ...room, display: flag },
    /** `admin`: makes the user a manager with nearly all rights. */
    "room/setAdmin": { ...room, uid: id, op: enumOf("add", "remove"), admin: optionalField(flag) },
    /** `time`: how long the user cannot come back, in seconds. */
    "room/kickout": { ...room, uid: id, time: number, position: optionalField(number) },
    "room/unforbidden": { ...room, to: id },
    /** `position` -1: any free seat. Without `uid`, the requesting user himself sits down. */
    "room/joinMic": { ...seat, uid: optionalField(id) },
    "room/leavelMic": { ...room, uid: optionalField(id) },
    /** `duration`: of the countdown, in minutes. */
    "room/opMic": { ...seat, op: enumOf(...seatOperations), duration: optionalField(number) },
    /** `position`: -1 joins a queue, -2 lists it, -3 leaves both queues. */
    "room/queue": { ...seat, boss: optionalField(flag) },
    "room/orderEnd": { ...room, id: serial },
    /** `uid`: the host, or 0 without one. */
    "room/defend": { ...room, uid: number },
    "roomcp/setState": { ...room, state: enumOf(...loveStates) },
    "roomcp/setTarget": { ...seat, op: enumOf("add", "cancel") },
    "roomcp/setDisplay": seat,
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/config": RoomEntry;
    "room/description": string;
    "room/close": Nothing;
    /** 1: the user is hidden and can show himself again. 2: he can hide. */
    "room/getroomstealth": { stealth: number };
    "room/roomstealth": Nothing;
    "room/addHot": Nothing;
    "room/setting": Nothing;
    "room/displayMessage": Nothing;
    "room/setAdmin": Nothing;
    "room/kickout": Nothing;
    "room/unforbidden": Nothing;
    "room/joinMic": Nothing;
    "room/leavelMic": Nothing;
    "room/opMic": Nothing;
    /** The queue if `position` is -2, else nothing. */
    "room/queue": QueueRow[] | Nothing;
    "room/orderEnd": Nothing;
    "room/defend": HostGuardOffer;
    "roomcp/setState": Nothing;
    "roomcp/setTarget": Nothing;
    "roomcp/setDisplay": Nothing;
  }
  interface ReplyExtras {
    "room/config": { error?: (typeof lockErrors)[number]; reason?: string; _audioProfile?: number; _audioScenario?: number };
    /** Only with the refusal `guardRequiredError`. */
    "room/joinMic": Partial<HostGuardOffer & { type: number }>;
  }
}
