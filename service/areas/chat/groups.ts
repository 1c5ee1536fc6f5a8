import { isFamily, minFamilyId } from "../../../wire/houseAccounts";
import { type Account, accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { nextId, onWorldLoaded, persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";

/** A group chat or a family. */
export interface Group {
  id: number;
  name: string;
  icon: string;
  owner: number;
  /** Whether members may manage the group, and whether they may invite others. */
  allow_manage: boolean;
  allow_invite: boolean;
  /** Whether the search shows the group. */
  allow_search: boolean;
  /** Whether only the owner may write. */
  quiet: boolean;
  description: string;
  /** The group's topic. */
  tag: string;
  /** For families: the short name, and a new cover that waits for its review. */
  prefix: string;
  tmp_icon: string;
}

const blank = {
  icon: "",
  allow_manage: false,
  allow_invite: false,
  allow_search: true,
  quiet: false,
  description: "",
  tag: "",
  prefix: "",
  tmp_icon: "",
};

export interface GroupMembership {
  /** The member receives the entries of the group's log from `from` until `until`. */
  from: number;
  until?: number;
  /** Until when the member may only read, in seconds. */
  muted: number;
}

/** Stands for a mute without end. In seconds. */
export const permanentMuteEnd = 2 ** 40;

const all = persistentMap<number, Group>("groups", blank);
/** Memberships by group and uid. Those of former members stay, for their mutes and the messages that they received. */
const members = persistentMap<number, Map<number, GroupMembership>>("groupMembers");

/** A new sequence number for any log. It begins with the time, so that devices get new messages even after the data was reset. */
export const nextLogNumber = () => nextId("messages", now());

const member = (id: number, uid: number): GroupMembership | undefined => {
  const known = members.get(id)?.get(uid);
  return known?.until === undefined ? known : undefined;
};

const hearers: ((id: number) => void)[] = [];

export const groups = {
  get: (id: number) => all.get(id),
  all: () => [...all.values()],
  families: () => [...all.values()].filter(({ id }) => isFamily(id)),
  of: (uid: number) => [...all.values()].filter(({ id }) => member(id, uid)),

  /** The uids of current members, in the order in which they joined. */
  members: (id: number) => [...(members.get(id) ?? [])].flatMap(([uid, { until }]) => (until === undefined ? uid : [])),
  size: (id: number) => groups.members(id).length,
  member,
  /** Whether a user may manage the group: the owner, and all members if he allows it. */
  mayManage(id: number, uid: number) {
    const group = all.get(id);
    return group?.owner === uid || (!!group?.allow_manage && !!member(id, uid));
  },

  /** Creates or changes a group. It appears in chats only with its first message, so the caller should send one. */
  put(group: Pick<Group, "id" | "name" | "owner"> & Partial<Group>): Group {
    const known = all.get(group.id);
    const made = all.add(group.id, { ...blank, ...known, ...group });
    groups.join(made.id, made.owner);
    return made;
  },
  newId(kind: "family" | "group"): number {
    const id = kind === "family" ? nextId("family", minFamilyId + 1001) : nextId("group", 80_001);
    return all.has(id) ? groups.newId(kind) : id;
  },
  join(id: number, ...uids: number[]) {
    const own = members.getOrCreateMap(id);
    const from = nextLogNumber();
    for (const uid of uids) {
      if (member(id, uid)) continue;
      const muted = own.get(uid)?.muted ?? 0; // leaving and joining again does not end a mute
      own.delete(uid);
      own.set(uid, { from, muted });
    }
  },
  leave(id: number, uid: number) {
    const leaving = member(id, uid);
    if (leaving) leaving.until = nextLogNumber();
  },
  /** Takes the group's messages from a former member. His mute stays. */
  forget(id: number, uid: number) {
    const left = members.get(id)?.get(uid);
    if (left?.until !== undefined) left.from = left.until;
  },
  mute(id: number, uid: number, until: number) {
    const silent = member(id, uid);
    if (silent) silent.muted = until;
  },
  /** Until when a user is muted, in seconds; 0 if he may write. The owner never is, as nobody could unmute him. */
  mutedUntil(id: number, uid: number) {
    const { muted = 0 } = member(id, uid) ?? {};
    return muted * 1000 > now() && all.get(id)?.owner !== uid ? muted : 0;
  },
  isMuted(id: number, uid: number) {
    const { quiet = false, owner } = all.get(id) ?? {};
    return (quiet && owner !== uid) || groups.mutedUntil(id, uid) > 0;
  },
  /** Called before a group ends, while its members still get its messages. */
  onEnd: (listener: (id: number) => void) => void hearers.push(listener),
  /** Removes a group. Its members keep the messages that they have read. */
  end(id: number) {
    for (const listener of hearers) listener(id);
    for (const uid of groups.members(id)) groups.leave(id, uid);
    all.delete(id);
  },

  /** The groups whose log a user receives or has received, with the range of entries meant for him. */
  heardBy: (uid: number) =>
    [...members].flatMap(([id, own]) => {
      const { from, until = Number.MAX_SAFE_INTEGER } = own.get(uid) ?? {};
      return from === undefined ? [] : { id, from, until };
    }),
};

/** The avatars of the first members, which make up the group's picture. */
export const groupAvatarsOf = (id: number) =>
  groups
    .members(id)
    .slice(0, 9)
    .map((uid) => ({ icon: accounts.get(uid)?.icon ?? "" }));

/** A group as the messaging client of a member shows it, with whether he may write and why not. */
export function requireGroupInfo(id: number, me?: Account) {
  const group = groups.get(id);
  if (!group) throw new Refusal(isFamily(id) ? "家族不存在" : "群聊不存在");
  if (!me || !groups.member(id, me.uid)) throw new Refusal(`你不在这个${isFamily(id) ? "家族" : "群聊"}中`);
  const ok = !groups.isMuted(id, me.uid);
  const why = group.quiet ? "全员禁言中" : "你已被禁言";
  const until = group.quiet ? 0 : groups.mutedUntil(id, me.uid);
  const may = { ok, msg: ok ? "" : why, forbidden: until === permanentMuteEnd ? 0 : until };
  return { uid: id, version: 1, name: group.name, mark: "", icon: group.icon, members: groupAvatarsOf(id), ...may };
}

interface OldGroup extends Group {
  members?: number[];
  muted?: number[];
}

onWorldLoaded(() => {
  for (const group of all.values() as Iterable<OldGroup>) {
    if (!group.members) continue;
    groups.join(group.id, ...group.members);
    for (const uid of group.muted ?? []) groups.mute(group.id, uid, permanentMuteEnd);
    delete group.members;
    delete group.muted;
  }
});
