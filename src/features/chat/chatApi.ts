import { System } from "../../base/phone/System";
import { toBool, toInt, toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { isOutcomeUnknown, isRefusal } from "../../base/requests/XhrError";
import { LoginEnded } from "../../base/session/LoginEnded";
import { formatDate } from "../../base/words/times";
import { CachedNames } from "../../link/CachedNames";
import { UserInfo } from "../../link/UserInfo";
import { userRelations } from "../../link/userRelations";
import { R } from "./R";
import type { ChatTarget } from "./register";

/** The facts that a chat knows about the other side. */
export interface Peer {
  name: string;
  /** A noble title, from 1 to 5. */
  title: number;
  /** The room that the person is in, or the family's room, or 0. */
  rid: number;
  /** Why the user cannot write here now; undefined if he can. */
  closed: string | undefined;
  /** The end of the user's mute, in seconds, or 0. */
  mutedUntil: number;
  /** 1: writing needs a phone number. 2: an identity check. 0 for groups, or else the user could not leave them. */
  verify: number;
  /** Whether the other side is a help desk, which answers questions automatically. */
  isHelpDesk: boolean;
  /** Whether the user is one of this person's guards. */
  guards: boolean;
}

const common = { title: 0, rid: 0, closed: undefined, mutedUntil: 0, verify: 0, isHelpDesk: false, guards: false };

/**
 * Loads the facts about the other side, and tries again after a lost response. Fails with the text to show over the input bar.
 */
export async function loadPeer({ type, targetId }: ChatTarget, signal: AbortSignal): Promise<Peer> {
  const load = type === "private" ? loadPerson : System.isFamily(targetId) ? loadFamily : loadGroup;
  const again = (error: unknown) => (isOutcomeUnknown(error) ? load(targetId, signal) : Promise.reject(error));
  return load(targetId, signal)
    .catch(again)
    .catch((error) => {
      throw error instanceof LoginEnded || isRefusal(error) ? error : new Error(R.string("chat_sendmessage_unable_net_error"));
    });
}

async function loadPerson(uid: number, signal: AbortSignal): Promise<Peer> {
  const sent = await ask("cloud/profile/", { query: { uid, relationship: true, version: 2 }, signal });
  const peer = toObject(sent as Parameters<typeof toObject>[0]);
  CachedNames.instance.set(UserInfo.fromJson(peer));
  userRelations.setFollowed(uid, toInt(peer._friend) > 0);
  const isHouse = System.isSystemUser(uid);
  const isTold = "_friend" in peer && "_defend" in peer; // false if the response does not tell how the two know each other
  const isOpen = isHouse || (isTold && [peer.stranger_msg, peer._fans, peer._familiar_r].some((tie) => toInt(tie) > 0));
  return {
    name: toText(peer.mark) || toText(peer.name),
    title: toInt(peer.title),
    rid: toInt(peer.rid),
    closed: isOpen ? undefined : R.string("chat_follow_reson"),
    mutedUntil: 0,
    verify: isHouse ? 0 : toInt(peer.need_verify),
    isHelpDesk: toInt(peer._service) > 0,
    guards: toInt(peer._defend) > 0,
  };
}

/** Why the user cannot write in a group. A temporary mute tells when it ends. */
const whyClosed = ({ msg, forbidden }: { msg?: unknown; forbidden?: unknown }) =>
  toInt(forbidden) > 0 ? R.string("chat_muted_until", formatDate(toInt(forbidden))) : toText(msg);

async function loadGroup(uid: number, signal: AbortSignal): Promise<Peer> {
  const sent = await ask("cloud/profile/", { query: { type: "group", uid, version: 1 }, signal });
  const group = toObject(sent as Parameters<typeof toObject>[0]);
  CachedNames.instance.set(UserInfo.fromJson(group));
  const closed = group.ok === false ? whyClosed(group) : undefined;
  return { ...common, name: toText(group.name), closed, mutedUntil: toInt(group.forbidden) };
}

async function loadFamily(groupId: number, signal: AbortSignal): Promise<Peer> {
  const sent = await ask("fleet/config", { form: { groupId }, signal });
  const family = toObject(sent);
  const isOpen = toBool(family.ok);
  if (isOpen) CachedNames.instance.set(UserInfo.fromJson(family));
  return {
    ...common,
    name: toText(family.name),
    rid: toInt(family.roomId),
    closed: isOpen ? undefined : whyClosed(family),
    mutedUntil: toInt(family.forbidden),
  };
}
