import { type GameEntry as GameEntrySent, type TeamRoom as TeamRoomSent, teamStates } from "../../../wire/home";
import type { UntrustedFields } from "../../../wire/replies";
import type { RequestFields } from "../../../wire/requestSchema";
import { oneOf, toBool, toInt, toItems, toList, toObject, toSerial, toText } from "../../base/read";
import { ask, askReply } from "../../base/requests/ask";
import { Session } from "../../base/session/Session";
import { R } from "./R";

/** A room in which people play a game together. */
export interface TeamRoom {
  rid: string;
  uid: number;
  name: string;
  icon: string;
  host: string;
  game: string;
  color: string;
  girls: number;
  boys: number;
  /** Whether a seat is free for another player. */
  waits: boolean;
}

export interface RoomChanges {
  /** Newer snapshots have higher numbers. */
  snapshot: bigint;
  /** Whether `opened` holds all rooms, newest first. Otherwise it holds those since the last snapshot, oldest first. */
  isAll: boolean;
  opened: TeamRoom[];
  changed: TeamRoom[];
  closed: string[];
}

function readRoom(item: UntrustedFields<TeamRoomSent>): TeamRoom | undefined {
  const color = toText(item.color);
  const room = {
    rid: toText(item.rid),
    uid: toInt(item.uid),
    name: toText(item.room_name),
    icon: toText(item.room_icon),
    host: toText(item.user_name),
    game: toText(item.top_category_text).replace(/^#/, ""),
    color: /^#[\da-f]{6}$/i.test(color) ? color : "#9956d4", // the colour is a background for white text
    girls: toInt(item.girl_num),
    boys: toInt(item.boy_num),
    waits: oneOf(teamStates, item.status) === "wait",
  };
  return room.rid ? room : undefined;
}

/** Loads all rooms, or what has changed `since` a snapshot. A response without a list means no room or no change. */
export async function loadHomeRooms(since: bigint | undefined, signal: AbortSignal): Promise<RoomChanges> {
  const reply = await askReply("match/homelist", { form: { snapshot_id: `${since ?? 0n}` }, signal });
  const data = toObject(reply.data);
  if (!reply.data) throw new Error(R.string("home_offline"));
  return {
    snapshot: BigInt(toSerial(data.match_list && data.snapshot_id)),
    isAll: toBool(reply.is_all),
    opened: toItems(data.match_list, readRoom),
    changed: toItems(reply.diff, readRoom),
    closed: toList(reply.delete).map((rid) => toText(rid)),
  };
}

export interface GameEntry {
  /** "1" and "2" are the games that this app has a card for. */
  category: string;
  name: string;
  players: number;
}

const names = new Map([
  ["1", "game_chook"],
  ["2", "game_king"],
] as const);

/** Reads a game. If the service sends no name, the app's own text is used. */
function readGame({ top_category, top_category_name, online_num }: UntrustedFields<GameEntrySent>): GameEntry {
  const category = toText(top_category);
  const name = names.get(category as "1" | "2");
  return { category, name: toText(top_category_name, name && R.string(name)), players: toInt(online_num) };
}

export const loadGames = async (signal: AbortSignal): Promise<GameEntry[]> =>
  toItems(await ask("match/top", { form: {}, signal }), readGame);

export interface Banner {
  icon: string;
  url: string;
}

export async function loadBanner(signal: AbortSignal): Promise<Banner | undefined> {
  const { icon, url } = toObject(await ask("invite/banner", { form: { uid: Session.uid }, signal }));
  return icon ? { icon: toText(icon), url: toText(url) } : undefined;
}

/** Whether the service says that no store reviewer uses this build any more. */
export async function loadIsStoreReviewOver(signal: AbortSignal): Promise<boolean> {
  const form: RequestFields["home/friendnew"] = { browseUids: JSON.stringify(await Session.browseUids()) };
  const { ok } = await askReply("home/friendnew", { query: { version: 2, page: 1 }, form, tries: 3, signal });
  return toObject({ ok }).ok === false;
}
