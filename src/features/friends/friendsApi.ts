import type { RequestFields } from "../../../wire/requestSchema";
import { toInt, toItems, toList, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import type { PageOf } from "../../kit/lists/PagedList";
import { userStates } from "../../link/States";
import { userRelations } from "../../link/userRelations";

export type FriendsType = RequestFields["friend/data"]["type"];

/** A person whom the user knows, or one of his groups. */
export interface Friend {
  uid: number;
  name: string;
  /** The user's own name for this person. */
  mark: string;
  icon: string;
  tag: string;
  sign: string;
  isOnline: boolean;
  isNew: boolean;
  /** The voice room that he is in, 0 without one, and what kind it is. */
  room: number;
  roomKind: string;
  /** The pictures of a group's first members. */
  members: string[];
}

/** Updates what the app knows of these people, so that all lists show the same. */
function learn(people: Friend[], areFollowed: boolean) {
  userStates.update(
    people.map(({ uid, isOnline, room, roomKind }) => ({ uid, online: isOnline, room, roomicon: "", prefix: roomKind })),
  );
  for (const { uid, mark } of people) {
    if (areFollowed) userRelations.setFollowed(uid, true);
    userRelations.learnMark(uid, mark);
  }
}

const pageSize = 20;
/** The number of rows that the service sends at most. */
const maxSize = 1000;

/**
 * Creates a list's loader. Reloading the first page reloads all rows, because any may have changed. They come in one response,
 * since popular people have many fans, and the list reloads with each new one.
 */
export function createFriendPageLoader(type: FriendsType) {
  /** The page after which the list goes on. */
  let here = 1;
  /** How many pages a reload requests. Never fewer than before, or else the rows of a last page that isn't full would disappear. */
  let reach = 1;
  return async (page: number, signal: AbortSignal): Promise<PageOf<Friend>> => {
    const isWhole = page === 1;
    const size = isWhole ? Math.min(reach * pageSize, maxSize) : pageSize;
    const [first, count] = isWhole ? [1, Math.ceil((reach * pageSize) / size)] : [here + 1, 1];
    const parts: PageOf<Friend>[] = [];
    while (parts.length < count && parts.at(-1)?.more !== false)
      parts.push(await loadPage(type, first + parts.length, size, signal));
    const rows = parts.flatMap((part) => part.rows);
    const more = parts.at(-1)?.more ?? false;
    if (!signal.aborted) {
      here = isWhole ? Math.max(1, Math.floor(rows.length / pageSize)) : here + Number(more);
      reach = Math.max(reach, here);
    }
    return { rows, more, isWhole };
  };
}

async function loadPage(type: FriendsType, page: number, size: number, signal: AbortSignal): Promise<PageOf<Friend>> {
  const sent = await ask("friend/data", { form: { type, page, pageSize: size }, signal });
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
  return { rows, more: toList(sent).length > 0 }; // the service does not mark the last page, so an empty one is the end
}
