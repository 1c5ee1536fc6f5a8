import type { Family, FamilyFriend, FamilyMember } from "../../../wire/communities";
import { isFamily } from "../../../wire/houseAccounts";
import { countCharacters } from "../../../wire/truncateText";
import { api, publicApi, ReplyWithExtras } from "../../server/api";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { cleanUserText } from "../../world/cleanUserText";
import { presence } from "../../world/presence";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { type Group, groups, requireGroupInfo } from "../chat/groups";
import { uidUnlessBlocked } from "../room/presenceOf";
import { displayedOnlineCount, visibleVisitors } from "../room/Room";
import {
  announceChange,
  communityPictureOf,
  endCommunity,
  maxMembers,
  memberFaceOf,
  membershipStateOf,
  removeMember,
  requireCommunity,
  usersByMembershipState,
} from "./communities";
import { parseCommunityTitle, parseFriendUids, toFlag } from "./communityForms";
import { checkFounder, mayInvite, requireManagedCommunity } from "./communityRights";
import { communityWatchers } from "./communityWatchers";
import {
  addToFamily,
  answerApplicant,
  applyToFamily,
  familyEligibilityOf,
  familyRoomOf,
  familyWithNewApplicants,
  foundFamily,
  friendFamilyState,
  markApplicationsSeen,
  parseFamilyPrefix,
  submitFamilyCover,
  withdrawApplication,
} from "./families";
import { joinGroup } from "./joinGroup";

api("fleet/start", ({ me }) => familyEligibilityOf(me));
api("fleet/create", ({ me, form }) => foundFamily(me, form));

function shownRoom(family: Group): Family["room"] {
  const room = familyRoomOf(family);
  if (!room || room.password) return false;
  const { rid, name, icon, types, paier } = room.config;
  const boss_uid = paier ? (room.list.at(-1)?.uid ?? 0) : 0;
  return { uid: rid, name, icon, types, boss_uid, online_num: displayedOnlineCount(room), real: visibleVisitors(room).length };
}

/** Finds a family or a searchable group, because the search shows both and opens the same page. */
function findOpen(id: number): Readonly<Group> {
  const group = groups.get(id);
  return group?.allow_search && !isFamily(id) ? group : requireCommunity(id, "fleet");
}

publicApi("fleet/info", ({ me, form }) => {
  const family = findOpen(form.groupId);
  const { id, name, prefix, tmp_icon, description, owner } = family;
  const { title = 0 } = accounts.get(owner) ?? {};
  const [admin = { uid: owner, name: "", icon: "" }] = memberFaceOf(owner);
  const display = me ? membershipStateOf(id, me.uid) : "none";
  const isIn = display === "normal";
  if (me && display !== "none") communityWatchers.add(id, me);
  const data: Family = {
    id,
    name,
    prefix,
    icon: communityPictureOf(family),
    description,
    createor: owner,
    forbidden: 0,
    tmp_icon: isIn ? tmp_icon : "",
    tag: 0,
    tagValue: prefix,
    allow_manage: toFlag(family.allow_manage),
    allow_invite: toFlag(family.allow_invite),
    allow_search: toFlag(family.allow_search),
    quiet: toFlag(family.quiet),
    admin: { ...admin, title },
    members: isFamily(id) ? groups.members(id).slice(0, 20).flatMap(memberFaceOf) : [], // members of groups are not public
    total: groups.size(id),
    maxTotal: maxMembers,
    room: isFamily(id) && shownRoom(family),
  };
  return new ReplyWithExtras(data, { display });
});

/** The maximum length of a description, in characters. */
const maxDescription = 500;

api("fleet/modify", ({ me, form }) => {
  const family = requireManagedCommunity(form.groupId, "fleet", me);
  const { name = family.name, prefix = family.prefix, description = family.description } = form;
  if (countCharacters(description) > maxDescription) throw new Refusal(`家族介绍最多${maxDescription}个字`);
  const before = family.name;
  const wishes = {
    name: name === family.name ? name : parseCommunityTitle(name),
    prefix: prefix === family.prefix ? prefix : parseFamilyPrefix(prefix),
    description: cleanUserText(description, maxDescription),
    allow_invite: form.allow_invite ?? family.allow_invite,
    allow_search: form.allow_search ?? family.allow_search,
  };
  submitFamilyCover(family, me, form.icon);
  Object.assign(family, wishes);
  if (name !== before) announceChange(family.id, `家族标题改为${quoteUserText(family.name)}`, me.uid);
  if (family.owner === me.uid) {
    // clients always send all fields, also those that only the owner may change
    const wasQuiet = family.quiet;
    family.allow_manage = form.allow_manage ?? family.allow_manage;
    family.quiet = form.quiet ?? family.quiet;
    if (family.quiet !== wasQuiet) announceChange(family.id, family.quiet ? "已开启全员禁言" : "已关闭全员禁言", me.uid);
  }
  communityWatchers.tell(family.id);
});

function rowOf(id: number, uid: number, me: Account): FamilyMember[] {
  const present = uidUnlessBlocked(me, uid);
  return memberFaceOf(uid).map((face) => ({
    ...face,
    title: accounts.get(uid)?.title ?? 0,
    online_status: Number(!presence.isOnline(present)),
    online_diff: presence.lastSeenAgo(present),
    state: membershipStateOf(id, uid),
  }));
}

/** The lists of members and applicants, by the types that clients ask for. */
const lists = {
  normal: groups.members,
  black: (id: number) => usersByMembershipState(id, "black").map(({ uid }) => uid),
  "verify,reject": (id: number) => usersByMembershipState(id, "verify", "reject").map(({ uid }) => uid),
};

api("fleet/members", ({ me, form: { groupId, type, delRedPoint } }) => {
  const { id } = type === "normal" ? requireCommunity(groupId, "fleet") : requireManagedCommunity(groupId, "fleet", me);
  if (type === "verify,reject" && delRedPoint) markApplicationsSeen(me);
  if (type !== "normal") communityWatchers.add(id, me);
  const rows = lists[type](id).flatMap((uid) => rowOf(id, uid, me));
  return new ReplyWithExtras(rows, { in: toFlag(!!groups.member(id, me.uid)), total: groups.size(id), maxTotal: maxMembers });
});

api("fleet/getFriends", ({ me, form }) => {
  const family = requireCommunity(form.groupId, "fleet");
  if (!mayInvite(family, me)) throw new Refusal("创始人没有开放邀请");
  return accountRelations.friends(me.uid).flatMap((uid): FamilyFriend[] =>
    memberFaceOf(uid).map((face) => ({
      ...face,
      title: accounts.get(uid)?.title ?? 0,
      sex: accounts.get(uid)?.sex ?? 0,
      online: Number(presence.isOnline(uid)),
      online_diff: presence.lastSeenAgo(uid),
      state: friendFamilyState(family, uid),
    })),
  );
});

api("fleet/add", ({ me, form }) => {
  const family = requireCommunity(form.groupId, "fleet");
  if (!mayInvite(family, me)) throw new Refusal("创始人没有开放邀请");
  addToFamily(family, me, parseFriendUids(me, form.uids));
});

api("fleet/request", ({ me, form }) => {
  const family = findOpen(form.groupId);
  if (!isFamily(family.id)) return joinGroup(family, me);
  return form.unmark ? withdrawApplication(family, me) : applyToFamily(family, me);
});

api("fleet/verify", ({ me, form }) => {
  const family = requireManagedCommunity(form.groupId, "fleet", me);
  answerApplicant(family, me, form.uid, form.ok);
});

api("fleet/quit", ({ me, form }) => {
  const family = requireCommunity(form.groupId, "fleet");
  if (family.owner === me.uid) throw new Refusal("创始人不能退出家族，只能解散家族");
  if (groups.member(family.id, me.uid)) removeMember(family, me.uid, "quite", `${quoteUserText(me.name)}退出了家族`);
});

api("fleet/dismiss", ({ me, form }) => {
  const family = requireCommunity(form.groupId, "fleet");
  checkFounder(family, me);
  endCommunity(family, "家族已解散");
});

/** The data for the family's chat. */
api("fleet/config", ({ me, form }) => {
  const { mark: _, ...named } = requireGroupInfo(form.groupId, me);
  const family = requireCommunity(form.groupId, "fleet");
  const { id } = family;
  const num = groups.mayManage(id, me.uid) ? usersByMembershipState(id, "verify").length : 0;
  communityWatchers.add(id, me);
  return { ...named, need_verify: 0, roomId: familyRoomOf(family)?.config.rid ?? 0, num };
});

api("friend/hasMessageRedpointV2", ({ me }) => ({
  fleet: familyWithNewApplicants(me),
  follow: accountRelations.newFans(me.uid).length,
}));
