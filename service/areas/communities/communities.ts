import type { CommunityEventExtra } from "../../../wire/cards";
import type { MemberFace, MembershipState } from "../../../wire/communities";
import { isFamily } from "../../../wire/houseAccounts";
import { type Account, accounts, nameOf } from "../../world/accounts";
import { now } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { type Group, groups } from "../chat/groups";
import { sendMessage, systemSenderUid } from "../chat/messages";

/** The relation of a former member, an applicant or a banned user to a family or a group. */
interface Tie {
  is: Exclude<MembershipState, "normal" | "none">;
  since: number;
}

const ties = persistentMap<number, Map<number, Tie>>("communityTies");

export const maxMembers = 1000;

export const membershipStateOf = (id: number, uid: number): MembershipState =>
  groups.member(id, uid) ? "normal" : (ties.get(id)?.get(uid)?.is ?? "none");

/** Applicants, banned or former members with these states, the newest first. Never current members. */
export const usersByMembershipState = (id: number, ...are: MembershipState[]) =>
  [...(ties.get(id) ?? [])]
    .filter(([, { is }]) => are.includes(is))
    .sort(([, a], [, b]) => b.since - a.since)
    .map(([uid, { since }]) => ({ uid, since }));

export const setMembershipState = (id: number, uid: number, is: Tie["is"]) =>
  void ties.getOrCreateMap(id).set(uid, { is, since: now() });

/** Deletes the user's applications to other families, as a user can be in only one. */
export function deleteFamilyApplications(uid: number) {
  for (const known of ties.values()) if (known.get(uid)?.is === "verify") known.delete(uid);
}

export function memberFaceOf(uid: number): MemberFace[] {
  const who = accounts.get(uid);
  return who ? [{ uid, name: who.name, icon: who.icon }] : [];
}

/** Writes an event into the group's chat. The user who caused it gets no alert. */
export const announceInGroup = (id: number, text: string, by = 0) =>
  void sendMessage(
    systemSenderUid,
    { group: id },
    { type: "info", content: text, extra: JSON.stringify({ by } satisfies CommunityEventExtra) },
  );

const changes = rateLimit(20, 600_000, "操作太频繁了，请稍后再试");

/** Writes a change that can be repeated endlessly, with a rate limit: each one is a message to all members. */
export function announceChange(id: number, text: string, by: number) {
  changes.take(`${by} ${id}`);
  announceInGroup(id, text, by);
}

export const communityNoun = (id: number) => (isFamily(id) ? "家族" : "群聊");

/** Finds a family or a group to read it; use `requireManagedCommunity` to change it. Refuses an id of the other kind. */
export function requireCommunity(id: number, kind: "fleet" | "group"): Readonly<Group> {
  const group = groups.get(id);
  if (!group || isFamily(group.id) !== (kind === "fleet")) throw new Refusal(kind === "fleet" ? "家族不存在" : "群聊不存在");
  return group;
}

/** A group without its own picture shows its owner's avatar. */
export const communityPictureOf = ({ id, icon, owner }: Group) => icon || (isFamily(id) ? "" : (accounts.get(owner)?.icon ?? ""));

const day = 86_400_000;
const returns = rateLimit(3, day, "有好友今天多次加入，请明天再邀请");

/** Adds friends without asking them. Those who left stay out for a day, and repeated returns are limited. */
export function addFriendsToCommunity(group: Group, me: Account, uids: readonly number[]) {
  const back = uids.flatMap((uid) => {
    const tie = ties.get(group.id)?.get(uid);
    return tie ? { uid, ...tie } : [];
  });
  for (const { uid, is, since } of back) {
    if (is === "quite" && now() - since < day) throw new Refusal(`${quoteUserText(nameOf(uid))}刚退出不久，请明天再邀请`);
    returns.check(`${uid} ${group.id}`);
  }
  for (const { uid } of back) returns.count(`${uid} ${group.id}`);
  addMembers(
    group,
    uids,
    `${quoteUserText(me.name)}邀请${quoteUserText(...uids.map(nameOf))}加入了${communityNoun(group.id)}`,
    me.uid,
  );
}

/** Adds members, who receive the group's messages from now on. */
export function addMembers({ id }: Group, uids: readonly number[], text: string, by: number) {
  groups.join(id, ...uids);
  for (const uid of uids) {
    ties.get(id)?.delete(uid);
    if (isFamily(id)) deleteFamilyApplications(uid);
  }
  announceInGroup(id, text, by);
}

/** Removes a member. The message about it is the last one that he receives. */
export function removeMember({ id }: Group, uid: number, is: Tie["is"], text: string, by = uid) {
  if (groups.member(id, uid)) {
    announceInGroup(id, text, by);
    groups.leave(id, uid);
  }
  setMembershipState(id, uid, is);
}

export function endCommunity({ id }: Group, text: string) {
  announceInGroup(id, text);
  groups.end(id);
  ties.get(id)?.clear();
}

/** Removes a member from a group. If the owner leaves, the longest member becomes the owner. */
export function quitGroup(group: Group, me: Account) {
  removeMember(group, me.uid, "quite", `${quoteUserText(me.name)}退出了群聊`);
  groups.forget(group.id, me.uid); // phones remove the chat of a user who quits, and a new phone must not bring it back
  const [heir] = groups.members(group.id);
  if (heir === undefined) return groups.end(group.id);
  if (group.owner !== me.uid) return;
  group.owner = heir;
  announceInGroup(group.id, `${quoteUserText(nameOf(heir))}成为新群主`);
}

/** Called when an account is closed. Families that it founded end, groups get a new owner. */
export function leaveAllCommunities(me: Account) {
  for (const group of groups.of(me.uid)) {
    if (!isFamily(group.id)) quitGroup(group, me);
    else if (group.owner === me.uid) endCommunity(group, "创始人已注销账号，家族已解散");
    else removeMember(group, me.uid, "quite", `${quoteUserText(me.name)}退出了家族`);
  }
  for (const known of ties.values()) known.delete(me.uid);
}
