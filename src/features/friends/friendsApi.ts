import type { Questions } from "../../../wire/questions";
import { toInt, toItems, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import type { PageOf } from "../../kit/lists/PagedList";
import { relations } from "../../link/Relations";
import { states } from "../../link/States";

export type FriendsType = Questions["friend/data"]["type"];

/** Somebody whom the user knows, or one of his groups. */
export interface Friend {
  uid: number;
  name: string;
  /** How the user calls him. */
  mark: string;
  icon: string;
  tag: string;
  sign: string;
  isOnline: boolean;
  isNew: boolean;
  /** The voice room that he is in, 0 without one, and what kind it is. */
  room: number;
  roomKind: string;
  /** Of a group: the faces of its first members. */
  members: string[];
}

/** All lists show the same of them. */
function learn(people: Friend[], areFollowed: boolean) {
  states.learn(
    people.map(({ uid, isOnline, room, roomKind }) => ({ uid, online: isOnline, room, roomicon: "", prefix: roomKind })),
  );
  for (const { uid, mark } of people) {
    if (areFollowed) relations.learn(uid, true);
    relations.learnMark(uid, mark);
  }
}

/**
 * Whoever asks for the first page anew gets all that were here with it: any of them may have gone, or be called otherwise.
 * There is no word for the last page: it is the empty one.
 */
export function pagesOf(type: FriendsType) {
  let pages = 1;
  return async (page: number, signal: AbortSignal): Promise<PageOf<Friend>> => {
    const isWhole = page === 1;
    if (isWhole) pages = Math.min(pages, 50); // the service sends no more at a time
    const rows = await loadFriends(type, isWhole ? 1 : pages + 1, isWhole ? 20 * pages : 20, signal);
    if (!isWhole && rows.length) pages++;
    return { rows, more: rows.length > 0, isWhole };
  };
}

async function loadFriends(type: FriendsType, page: number, pageSize: number, signal: AbortSignal): Promise<Friend[]> {
  const sent = await ask("friend/data", { form: { type, page, pageSize }, signal });
  const rows = toItems(sent, (row): Friend | undefined =>
    toInt(row.uid) > 0
      ? {
          uid: toInt(row.uid),
          name: toText(row.name),
          mark: toText(row.mark),
          icon: toText(row.icon),
          tag: toText(row.tag),
          sign: toText(row.sign),
          isOnline: toInt(row.online) > 0 && toInt(row.online_dateline) > 0,
          isNew: toInt(row.redpoint) > 0,
          room: toInt(row.room),
          roomKind: toText(row.room_prefix),
          members: toItems(row.members, ({ icon }) => toText(icon)),
        }
      : undefined,
  );
  if (type !== "group") learn(rows, type !== "fans");
  return rows;
}
