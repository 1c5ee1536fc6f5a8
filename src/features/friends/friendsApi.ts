import type { RequestFields } from "../../../wire/requestSchema";
import { toInt, toItems, toList, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { endAtRepeatedPage } from "../../kit/lists/endAtRepeatedPage";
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

/**
 * Creates a list's loader. Reloading the first page reloads all pages, because any row may have changed. Not so with fans:
 * popular people have thousands, and the list is reloaded with each new one.
 */
export function createFriendPageLoader(type: FriendsType) {
  let here = 0;
  const load = endAtRepeatedPage<Friend>(
    (page, signal) => loadPage(type, page, signal),
    ({ uid }) => uid,
  );
  if (type === "fans") return load;
  return async (page: number, signal: AbortSignal): Promise<PageOf<Friend>> => {
    const isWhole = page === 1;
    const [first, count] = isWhole ? [1, Math.max(1, here)] : [here + 1, 1];
    const pages: PageOf<Friend>[] = [];
    while (pages.length < count && pages.at(-1)?.more !== false) pages.push(await load(first + pages.length, signal));
    const more = pages.at(-1)?.more ?? false;
    if (!signal.aborted) here = first + pages.length - (more ? 1 : 2);
    return { rows: pages.flatMap(({ rows }) => rows), more, isWhole };
  };
}

async function loadPage(type: FriendsType, page: number, signal: AbortSignal): Promise<PageOf<Friend>> {
  const sent = await ask("friend/data", { form: { type, page, pageSize: 20 }, signal });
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
