import type { GuessNews } from "./guess";
import { type Asks, flag, id, maybe, number, one, type QuestionsOf, type Serial, serial, text } from "./questions";
import type { UnderNews } from "./under";
import type { WolfPhase } from "./wolf";

/** Truth as rooms write it. */
export type Flag = 0 | 1;

export const roomProperties = ["business", "vip", "fleet", "private", "game"] as const;
export const roomTypes = ["normal", "radio", "radio-defend", "order", "auto", "joy", "cp", "cp-love", "private"] as const;
export type RoomType = (typeof roomTypes)[number];
/** Well-wishers may make them look livelier. */
export const cheeredTypes: readonly RoomType[] = ["radio-defend", "normal", "joy"];
/** Pictures that lie behind a room. */
export const themes = ["normal", "friend", "joy", "king", "lol", "music", "radio", "water", "pk", "order"] as const;
export const roomModes = ["auto", "lock"] as const;
/** How far a couples' evening is. */
export const loveStates = ["wait", "reward", "switch", "result"] as const;
export type LoveState = (typeof loveStates)[number];
/** There its women sit; the others are the men's. */
export const isGoddessSeat = (position: number) => [1, 2, 5, 6].includes(position);

/** Why a room does not open, beside its refusal. */
export const lockErrors = ["password.require", "password.error"] as const;
/** In the place of a refusal's text: the seat is for guards. */
export const needsGuard = "error.defend";

export interface RoomConfig {
  rid: number;
  /** Its owner. */
  uid: number;
  name: string;
  icon: string;
  /** What the room is about, in one word: "king", "chook", "juben", … */
  type: string;
  property: (typeof roomProperties)[number];
  types: RoomType;
  /** Raised by every change: a client leaves out what is older than what it shows. */
  version: number;
  display_message: Flag;
  display_rank: Flag;
  online_num: number;
  real: number;
  reception: Flag;
  paier: Flag;
  background: string;
  /** When the countdown ends, in seconds. */
  counter: number;
  /** The tally of gifts on the seats: 0 off, 1 running, 2 paused. */
  package: 0 | 1 | 2;
  o_num: number;
  o_duration: number;
  /** With "lock" people queue for seats. */
  mode: (typeof roomModes)[number];
  /** The host sits on the first of nine seats, not apart from eight. */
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

/** What somebody may do in a room, from the highest right down. */
export const purviews = ["createor", "superadmin", "admin", "normal"] as const;
export type Purview = (typeof purviews)[number];

/** What other areas add to a room, for everybody: games do. */
// biome-ignore lint/suspicious/noEmptyInterface: others add to it
export interface Shown {}

/** What a phone learns of the room only when it asks: "sync" has it ask again. */
export interface Facts {
  match_config: { match: Flag; roles: readonly string[] };
  /** The order that companions may take now, if any. */
  senderId: Serial;
}

/** A room as one person may see it. Games add keys of their own to its configuration and its seats. */
export interface RoomState extends Shown {
  config: RoomConfig;
  list: Seat[];
  admins: number[];
  wait: number[];
  waitForBoss: number[];
  match: { status: number };
  purview: Purview;
  defends: number[];
}

export interface RoomEntry extends RoomState, Facts {
  socket: string;
  createor: { uid: number; name: string; icon: string; gameId: string; gameZone: string };
  follow: boolean;
  need_verify: 0 | 1 | 2;
}

/** What happened, beside the new state. Those of games begin with "game.". */
export type Operation =
  | { op: "kickout" | "leavelMic" | "forbiddenMic" | "lockMic"; uid: number }
  | { op: "close" | "clearMessage" }
  | { op: "toast"; uid: number | number[] | "all"; message: string }
  | { op: "sync"; uid: number | number[] }
  | { op: "cp-match"; data: object; positions: number[] }
  | { op: GameNews; [key: string]: unknown };

/** "game.end": somebody has ended it before its time. */
type GameNews = "game.end" | GuessNews | UnderNews | `game.wolf.${WolfPhase}`;

export interface Refresh extends RoomState {
  _options?: Operation | undefined;
}

export interface Line {
  content: string;
  extra: Record<string, unknown>;
  user?: { id: string; name: string; portraitUri: string };
  /** It was its writer's turn in a game. */
  turn?: Flag;
  messageId: Serial;
}

/** What the room's socket sends: its clock in seconds, an answer, or something that happened. */
export type Frame =
  number | { i: number; s: true; data: unknown } | { i: number; s: false; msg: string } | { content: Line | RoomPush };

/** What all visitors of a room are told at once, by name. */
export interface RoomPushes {
  "room.refersh": Refresh;
  /** `num`: how popular the room looks, as nobles count for many. `people`: how many are there. */
  "Room.Online": { num: number; people?: number };
}
export type RoomPush = { [Name in keyof RoomPushes]: { name: Name; data: RoomPushes[Name] } }[keyof RoomPushes];

/** Somebody in a queue for a seat. */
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

/** The guard that somebody is, or may become, of a host. */
export interface GuardOffer {
  to: number;
  name: string;
  /** `diff`: how long it still lasts. */
  defend: { position: number; diff: string }[];
}

/** What managers do to a seat, and what they set for the whole room. */
const seatActs = ["lockMic", "unlockMic", "forbiddenMic", "unforbiddenMic", "package-clear", "timer"] as const;
export type SeatAct = (typeof seatActs)[number];
const settingNames = ["counter", "package", "background", "nine", "mode", "display_rank", "reception", "paier"] as const;
export type SettingName = (typeof settingNames)[number];

/** A visitor whose line is lost keeps his place for so long, in milliseconds. */
export const lineGrace = 21_000;

/** Whoever was away for so long to pay with another app, in milliseconds, is led back, and onto his seat if it is still free. */
export const payGrace = 15 * 60_000;

/** What somebody reads whom another one has seated. Whether he is heard his phone adds: he may be on the phone, or without a voice. */
export const wasSeated = "你被抱上麦了";

export const questions = () => {
  const room = { rid: number }; // out of a link it may be 0: the answer says that there is no such room
  const seat = { ...room, position: number };
  return {
    /** `init`: the first time in a visit. */
    "room/config": { ...room, init: maybe(flag), password: maybe(text(50)), version: maybe(number) },
    "room/description": room,
    "room/close": { ...room, deleted: flag },
    "room/getroomstealth": room,
    "room/roomstealth": { ...room, hide: flag },
    "room/addHot": room,
    "room/setting": { ...room, type: one(...settingNames), value: text(50) },
    "room/displayMessage": { ...room, display: flag },
    /** `admin`: a manager who may do nearly all. */
    "room/setAdmin": { ...room, uid: id, op: one("add", "remove"), admin: maybe(flag) },
    /** `time`: for so many seconds. */
    "room/kickout": { ...room, uid: id, time: number, position: maybe(number) },
    "room/unforbidden": { ...room, to: id },
    /** A position of -1 is any free seat. Without `uid` it is for the asker himself. */
    "room/joinMic": { ...seat, uid: maybe(id) },
    "room/leavelMic": { ...room, uid: maybe(id) },
    /** `duration` of a countdown, in minutes. */
    "room/opMic": { ...seat, op: one(...seatActs), duration: maybe(number) },
    /** -1 joins a queue, -2 lists one, -3 leaves both. */
    "room/queue": { ...seat, boss: maybe(flag) },
    "room/orderEnd": { ...room, id: serial },
    /** `uid`: the host, 0 while there is none. */
    "room/defend": { ...room, uid: number },
    "roomcp/setState": { ...room, state: one(...loveStates) },
    "roomcp/setTarget": { ...seat, op: one("add", "cancel") },
    "roomcp/setDisplay": seat,
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "room/config": RoomEntry;
    "room/description": string;
    "room/close": Nothing;
    /** 2 offers to hide, 1 to show oneself again. */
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
    /** A list only where one is asked for. */
    "room/queue": QueueRow[] | Nothing;
    "room/orderEnd": Nothing;
    "room/defend": GuardOffer;
    "roomcp/setState": Nothing;
    "roomcp/setTarget": Nothing;
    "roomcp/setDisplay": Nothing;
  }
  interface Beside {
    "room/config": { error?: (typeof lockErrors)[number]; reason?: string; _audioProfile?: number; _audioScenario?: number };
    /** With the refusal `needsGuard`. */
    "room/joinMic": Partial<GuardOffer & { type: number }>;
  }
}
