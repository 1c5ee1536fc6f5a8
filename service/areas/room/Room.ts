import { randomBytes } from "node:crypto";
import type { RoomSettings } from "../../../wire/ownRooms";
import { type Purview, purviews, type RoomChatMessage, type RoomConfig, roomBackgrounds, type Seat } from "../../../wire/room";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { numberToSerial } from "../../world/serials";
import type { ActiveGame } from "./activeGames";
import { isBanned } from "./bans";
import type { NextGameConsent } from "./nextGame";

/** A user in the room. Simulated people have no connection. */
export interface Visitor {
  who: Account;
  /** Sends one encoded frame. Missing while the connection is lost. */
  tell?: ((frame: Uint8Array) => void) | undefined;
  /** Closes the visitor's connection. */
  hangUp?: (() => void) | undefined;
  /** Identifies the visitor to the voice service. */
  voiceToken: string;
}

/** A chat message as the room stores it: numbered from 1 on. */
export type StoredRoomLine = Omit<RoomChatMessage, "messageId"> & { messageId: number };
/** The stored message as clients receive it. */
export const chatMessageOf = (said: StoredRoomLine): RoomChatMessage => ({ ...said, messageId: numberToSerial(said.messageId) });

export interface Waiting {
  uid: number;
  boss: boolean;
  since: number;
}

/** The players wanted for a game: ids of the game's areas and of preferences. */
export interface MatchPreferences {
  areas: string[];
  preferences: string[];
}

export interface Room {
  config: RoomConfig & Pick<RoomSettings, "prefix" | "close_box">;
  list: Seat[];
  owner: Account;
  /** The ranks of managers by uid. The owner is not among them. */
  managers: Map<number, "superadmin" | "admin">;
  queue: Waiting[];
  password: string;
  description: string;
  /** Users who may enter without the password. */
  admitted: Set<number>;
  /** Users whom managers have muted, on whatever seat they sit. */
  silenced: Set<number>;
  visitors: Map<number, Visitor>;
  lines: StoredRoomLine[];
  /** Users with a right to a guard's seat beside the host `to`, and until when. */
  guards: { uid: number; to: number; level: 1 | 2 | 3; until: number }[];
  /** Users who hide their presence here. */
  hidden: Set<number>;
  /** Users who have raised the room's popularity, and until when. Kept when they leave, or hidden ones would be noticed. */
  cheers: Map<number, number>;
  /** Condition for writing in the chat: 0 none, 1 a bound phone, 2 an identity check. */
  needVerify: 0 | 1 | 2;
  /** A call for players, which ends when `until` seats are taken. */
  call?: { until: number; wish: MatchPreferences } | undefined;
  /** The id of the order that companions may take now, or 0. */
  order: number;
  /** "owner" or "house" (the service) closed the room. "new": the room was never set up. */
  closed: false | "owner" | "house" | "new";
  /** The game that is played here, or "". Only `startRoomGame` changes it. */
  game: string;
  play?: ActiveGame | undefined;
  /** The game's state as plain values, so that it survives a restart. */
  table?: object | undefined;
  /** Real players of the last game who have not yet agreed to another one. */
  rest?: NextGameConsent | undefined;
}

export const emptySeat = (position: number): Seat => ({
  uid: 0,
  position,
  lock: 0,
  forbidden: 0,
  counter: 0,
  package: 0,
  name: "",
  icon: "",
  frame: "",
  gameZone: "",
  gameId: "",
  cp_display: 0,
  cp_target: 0,
});

export interface RoomSetup extends Partial<Omit<Room["config"], "uid" | "version">> {
  seats?: number;
  password?: string;
  description?: string;
  needVerify?: Room["needVerify"];
  order?: number;
}

export function makeRoom(
  owner: Account,
  { seats = 9, password = "", description = "", needVerify = 0, order = 0, ...facts }: RoomSetup,
): Room {
  const config: Room["config"] = {
    rid: owner.uid,
    uid: owner.uid,
    prefix: "",
    name: `${owner.name}的房间`,
    icon: owner.icon,
    type: "",
    property: "business",
    types: "normal",
    version: 1,
    display_message: 1,
    display_rank: 1,
    online_num: 0,
    real: 0,
    reception: 0,
    paier: 0,
    background: "normal",
    counter: 0,
    package: 0,
    o_num: 0,
    o_duration: 0,
    mode: "auto",
    nine: seats === 9 ? 1 : 0,
    close_box: 0,
    cp_state: facts.types === "cp-love" ? "wait" : "",
    cid: 0,
    game: "",
    themeSwitchBackground: roomBackgrounds,
    ...facts,
  };
  return {
    config,
    list: Array.from({ length: seats }, (_, position) => emptySeat(position)),
    owner,
    managers: new Map(),
    queue: [],
    password,
    description,
    admitted: new Set(),
    silenced: new Set(),
    visitors: new Map(),
    lines: [],
    guards: [],
    hidden: new Set(),
    cheers: new Map(),
    needVerify,
    order,
    closed: false,
    game: "",
  };
}

export const newVisitor = (who: Account): Visitor => ({ who, voiceToken: randomBytes(18).toString("base64url") });

/** Changes the number of seats. Users on removed seats stay as visitors. */
export function setSeatCount({ list }: Room, count: number) {
  list.splice(count);
  while (list.length < count) list.push(emptySeat(list.length));
}

/** A user's rank in the room. A banned manager has none until his ban is over. */
export function purviewOf({ owner, managers, config }: Room, uid: number): Purview {
  if (uid === owner.uid) return "createor";
  const rank = managers.get(uid);
  return rank && !isBanned(config.rid, uid) ? rank : "normal";
}

export const hasRoomPurview = (room: Room, uid: number, purview: Purview) =>
  purviews.indexOf(purviewOf(room, uid)) <= purviews.indexOf(purview);

/** Whether lists leave the room out. Invitations carry its bare number, so only a password keeps strangers out. */
export const isUnlistedRoom = ({ config }: Room) => config.types === "private";

/** How many additional visitors a king (4) or an emperor (5) counts as while he is there. */
const crowds: Record<number, number> = { 4: 500, 5: 1000 };
export const onlineBonusOf = ({ title }: Account) => crowds[title] ?? 0;
export function displayedOnlineCount(room: Room): number {
  let online = 0;
  for (const { who } of room.visitors.values()) if (isVisitorVisible(room, who.uid)) online += 1 + onlineBonusOf(who);
  for (const until of room.cheers.values()) if (until > now()) online += 100;
  return online;
}

/** Whether the room has too many visitors to announce each one. */
export const isCrowded = ({ visitors }: Room) => visitors.size > 100;

export const seatOf = ({ list }: Room, uid: number) => list.find((seat) => uid > 0 && seat.uid === uid);

/** Whether others may know that the user is here. Hidden visitors show once they sit down or ask for a seat. */
export function isVisitorVisible(room: Room, uid: number): boolean {
  const { visitors, hidden, queue } = room;
  if (!visitors.has(uid)) return false;
  return !hidden.has(uid) || seatOf(room, uid) !== undefined || queue.some((waiting) => waiting.uid === uid);
}

export const visibleVisitors = (room: Room) => [...room.visitors.values()].filter(({ who }) => isVisitorVisible(room, who.uid));

export const seatedCount = ({ list }: Room) => list.filter(({ uid }) => uid).length;

/** Whether the host has a place of his own, apart from the eight seats. */
export const hasSeparateHostSeat = ({ config, list, play }: Room) => list.length === 8 && !play && !config.nine;

export const isBossSeat = ({ config, list }: Room, position: number) =>
  config.paier === 1 && config.types !== "radio-defend" && position === list.length - 1;

/** Whether the seat's lock applies. Private rooms ignore locks. */
export const isSeatLocked = ({ config }: Room, { lock }: Seat) => lock === 1 && config.property !== "private";

/** Free seats that any visitor may take: not the host's or the boss's. */
export function freeSeats(room: Room) {
  const first = hasSeparateHostSeat(room) && !room.config.reception ? 0 : 1;
  return room.list.filter(
    (seat) => seat.position >= first && !seat.uid && !isSeatLocked(room, seat) && !isBossSeat(room, seat.position),
  );
}

export const findFreeSeat = (room: Room) => freeSeats(room)[0];

/** Whether lists say that players are wanted. A running game keeps its free seats for those who left them. */
export const waitsForPlayers = (room: Room) => !room.play?.isRunning && findFreeSeat(room) !== undefined;

/** Whether the user cannot be here without a seat. His own client leaves the room if he has none. */
export const mustSit = (room: Room, uid: number) =>
  room.config.property === "private" && !room.play?.hasAudience && !hasRoomPurview(room, uid, "superadmin");
