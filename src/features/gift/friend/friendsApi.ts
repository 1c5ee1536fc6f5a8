/*
 * Collects the user's friends by asking for one page after another until a page is not full.
 */
import { toInt, toItems, toList, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import type { PersonSummary } from "../../../kit/people/PersonRow";

const pageSize = 1000;

/** Loads all friends: people whom the user follows and who follow him. */
export async function loadFriends(signal: AbortSignal): Promise<PersonSummary[]> {
  const friends: PersonSummary[] = [];
  for (let page = 1; ; page++) {
    const sent = await ask("friend/data", { form: { type: "friend", page, pageSize }, signal });
    friends.push(...toItems(sent, ({ uid, name, icon }) => ({ uid: toInt(uid), name: toText(name), icon: toText(icon) })));
    // 2300 friends take three requests. Exactly 1000 take two, as only the empty second page shows
    // the end.
    if (toList(sent).length < pageSize) return friends;
  }
}
