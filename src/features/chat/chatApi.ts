import { ask } from "../../base/ask";
import { toInt, toMap, toText } from "../../base/read";
import { System } from "../../base/System";
import { CachedNames } from "../../link/CachedNames";
import { UserInfo } from "../../link/UserInfo";
import { R } from "./R";
import type { Place } from "./register";

/** What a chat knows of its other side. */
export interface Peer {
  name: string;
  /** A noble title, from 1 to 5. */
  title: number;
  /** The room that he is in, or 0. */
  rid: number;
  /** Why nobody may write here now. */
  closed: string | undefined;
}

export async function loadPeer({ type, targetId }: Place, signal: AbortSignal): Promise<Peer> {
  if (type === "group") {
    const group = toMap(await ask("cloud/profile/", { query: { type: "group", uid: targetId, version: 1 }, signal }));
    CachedNames.instance.set(UserInfo.fromJson(group));
    return { name: toText(group.name), title: 0, rid: 0, closed: undefined };
  }
  const sent = await ask("cloud/profile/", { query: { uid: targetId, relationship: 1, version: 2 }, signal });
  const peer = toMap(sent as Parameters<typeof toMap>[0]);
  CachedNames.instance.set(UserInfo.fromJson(peer));
  const isOpen = System.isSystemUser(targetId) || [peer.stranger_msg, peer._fans, peer._familiar_r].some((tie) => toInt(tie) > 0);
  return {
    name: toText(peer.mark) || toText(peer.name),
    title: toInt(peer.title),
    rid: toInt(peer.rid),
    closed: isOpen ? undefined : R.string("chat_follow_reson"),
  };
}
