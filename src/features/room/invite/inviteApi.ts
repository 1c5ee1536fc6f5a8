/*
 * Gets the friends and the room's details in one request and converts the untyped reply into plain
 * records. The exported types are derived from the function's result, so a changed field there
 * reaches the model without a second declaration.
 */
import { toInt, toItems, toObject, toText } from "../../../base/read";
import { askReply } from "../../../base/requests/ask";

/** Loads the friends who can be invited, and what the invitation shows of the room. */
export async function loadInvitableFriends(rid: number, signal: AbortSignal) {
  const { data, room } = await askReply("room/getFriends/", { query: { rid }, signal });
  const { name, prefix, icon, tagValue, rid: number } = toObject(room);
  // An entry without a positive uid yields no friend, since a message is addressed by uid.
  const friends = toItems(data, ({ uid, name, icon, online }) =>
    toInt(uid) > 0 ? { uid: toInt(uid), name: toText(name), icon: toText(icon), online: toInt(online) > 0 } : undefined,
  );
  const invitation = {
    name: toText(name),
    prefix: toText(prefix),
    icon: toText(icon),
    tagName: toText(tagValue),
    rid: toInt(number),
  };
  return { friends, invitation };
}
type Answer = Awaited<ReturnType<typeof loadInvitableFriends>>;
export type InvitableFriend = Answer["friends"][number];
export type Invitation = Answer["invitation"];
