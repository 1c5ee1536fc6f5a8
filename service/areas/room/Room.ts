import { randomBytes } from "node:crypto";
import type { RoomSettings } from "../../../wire/ownRooms";
import { type Purview, purviews, type RoomChatMessage, type RoomConfig, type Seat, themes } from "../../../wire/room";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { numberToSerial } from "../../world/serials";
import { isBanned } from "./bans";
import type { Rest } from "./nextGame";
import type { ActiveGame } from "./plays";

/** Somebody who is in the room. Simulated people have no line. */
export interface Visitor {
  who: Account;
  /** Sends one encoded frame; gone while the line is cut. */
  tell?: ((frame: Uint8Array) => void) | undefined;
  /** Ends his line. */
  hangUp?: (() => void) | undefined;
  /** Lets the voice service know him. */
  voiceToken: string;
}

/** A line as the room counts it. */
export type StoredRoomLine = Omit<RoomChatMessage, "messageId"> & { messageId: number };
/** And as phones know it. */
export const lineOf = (said: StoredRoomLine): RoomChatMessage => ({ ...said, messageId: numberToSerial(said.messageId) });

export interface Waiting {
  uid: number;
  boss: boolean;
  since: number;
}

/** Whom somebody looks for in a game, by the ids of its areas and of what players may be like. */
export interface MatchPreferences {
  areas: string[];
  preferences: string[];
}

export interface Room {
  config: RoomConfig & Pick<RoomSettings, "prefix" | "close_box">;
  list: Seat[];
  owner: Account;
  /** The owner stands in none of these. */
  managers: Map<number, "superadmin" | "admin">;
  queue: Waiting[];
  password: string;
  description: string;
  /** Whom the door let in. */
  admitted: Set<number>;
  /** Whose microphones managers have closed, wherever they sit. */
  silenced: Set<number>;
  visitors: Map<number, Visitor>;
  lines: StoredRoomLine[];
  /** Who has a right to a seat beside a host, and until when. */
  guards: { uid: number; to: number; level: 1 | 2 | 3; until: number }[];
  /** Came in unseen. */
  hidden: Set<number>;
  /** Who has made it look livelier, and until when: if that ended as he goes, the count would tell that he had been here unseen. */
  cheers: Map<number, number>;
  /** What the service wants to see before somebody writes: 1 a bound phone, 2 an identity check. */
  needVerify: 0 | 1 | 2;
  /** Calls players in until so many sit here. */
  call?: { until: number; wish: MatchPreferences } | undefined;
  /** The boss's order while companions may take it, or 0. */
  order: number;
  /** By whom; "new" was never set up. */
  closed: false | "owner" | "house" | "new";
  /** The game that is played here, or "". Only `setGame` changes it. */
  game: string;
  play?: ActiveGame | undefined;
  /** What the game remembers, as plain values: it outlives the service. */
  table?: object | undefined;
  /** Who may not want the next one. */
  rest?: Rest | undefined;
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
    themeSwitchBackground: themes,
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

/** Who has no seat any more stays as a visitor. */
export function setSeats({ list }: Room, count: number) {
  list.splice(count);
  while (list.length < count) list.push(emptySeat(list.length));
}

/** A manager who was sent out rules nothing until he may come in again. */
export function purviewOf({ owner, managers, config }: Room, uid: number): Purview {
  if (uid === owner.uid) return "createor";
  const rank = managers.get(uid);
  return rank && !isBanned(config.rid, uid) ? rank : "normal";
}

export const hasRoomPurview = (room: Room, uid: number, purview: Purview) =>
  purviews.indexOf(purviewOf(room, uid)) <= purviews.indexOf(purview);

/** No list shows it. Invitations and shared links hand on its bare number, so that opens it; a password keeps strangers out. */
export const isUnlistedRoom = ({ config }: Room) => config.types === "private";

/** Kings, emperors and well-wishers count for many, as long as they are there. */
const crowds: Record<number, number> = { 4: 500, 5: 1000 };
export const crowdOf = ({ title }: Account) => crowds[title] ?? 0;
export function displayedOnlineCount(room: Room): number {
  let online = 0;
  for (const { who } of room.visitors.values()) if (isVisitorVisible(room, who.uid)) online += 1 + crowdOf(who);
  for (const until of room.cheers.values()) if (until > now()) online += 100;
  return online;
}

/** Too many to greet one by one. */
export const isCrowded = ({ visitors }: Room) => visitors.size > 100;

export const seatOf = ({ list }: Room, uid: number) => list.find((seat) => uid > 0 && seat.uid === uid);

/** Nothing tells others whether somebody hides here or is elsewhere, until he sits down or asks for a seat. */
export function isVisitorVisible(room: Room, uid: number): boolean {
  const { visitors, hidden, queue } = room;
  if (!visitors.has(uid)) return false;
  return !hidden.has(uid) || seatOf(room, uid) !== undefined || queue.some((waiting) => waiting.uid === uid);
}

export const visibleVisitors = (room: Room) => [...room.visitors.values()].filter(({ who }) => isVisitorVisible(room, who.uid));

export const seatedCount = ({ list }: Room) => list.filter(({ uid }) => uid).length;

/** The host has a place of his own, apart from eight seats. */
export const hostIsApart = ({ config, list, play }: Room) => list.length === 8 && !play && !config.nine;

export const isBossSeat = ({ config, list }: Room, position: number) =>
  config.paier === 1 && config.types !== "radio-defend" && position === list.length - 1;

/** Among friends a lock keeps nobody away. */
export const isLocked = ({ config }: Room, { lock }: Seat) => lock === 1 && config.property !== "private";

/** Those that anybody may take: not the host's or the boss's. */
export function freeSeats(room: Room) {
  const first = hostIsApart(room) && !room.config.reception ? 0 : 1;
  return room.list.filter(
    (seat) => seat.position >= first && !seat.uid && !isLocked(room, seat) && !isBossSeat(room, seat.position),
  );
}

export const findFreeSeat = (room: Room) => freeSeats(room)[0];

/** As lists of rooms say it: a free seat of a running game is for who left it. */
export const waitsForPlayers = (room: Room) => !room.play?.isRunning && findFreeSeat(room) !== undefined;

/** Where everybody has a seat: whoever has none is sent out by his own client. */
export const mustSit = (room: Room, uid: number) =>
  room.config.property === "private" && !room.play?.hasAudience && !hasRoomPurview(room, uid, "superadmin");
