import { truncateText } from "../../../wire/truncateText";
import { api } from "../../server/api";
import { accountRelations } from "../../world/accountRelations";
import { nameOf } from "../../world/accounts";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { groups } from "../chat/groups";
import {
  addFriendsToCommunity,
  announceChange,
  memberFaceOf,
  membershipStateOf,
  quitGroup,
  requireCommunity,
  usersByMembershipState,
} from "./communities";
import { parseCommunityTitle, parseFriendUids, toFlag } from "./communityForms";
import { checkCapacity, checkMember, mayInvite, requireManagedCommunity } from "./communityRights";
import { communityWatchers } from "./communityWatchers";

/** The topics of groups. */
const tags = ["聊天", "唱歌", "王者荣耀", "和平精英", "狼人杀", "剧本杀", "同城"].map((label) => ({ label, val: label }));

/** Limits new groups, as each one adds a chat to its members' phones without asking them. */
const foundings = rateLimit(10, 3_600_000, "操作太频繁了，请稍后再试");

/** A new group's name, made of its first members' names. */
const nameFor = (uids: readonly number[]) => truncateText(uids.slice(0, 4).map(nameOf).join("、"), 30);

api("group/create", ({ me, form, once }) => {
  const friends = parseFriendUids(me, form.uids);
  return once(() => {
    if (!me.mobile && !me.safeMobile) return { need_verify: 1 };
    foundings.take(me.uid);
    const group = groups.put({
      id: groups.newId("group"),
      name: nameFor([me.uid, ...friends]),
      owner: me.uid,
      allow_invite: true,
      allow_search: false, // private until a manager changes it
    });
    checkCapacity(group, friends.length);
    addFriendsToCommunity(group, me, friends);
    return { need_verify: 0 };
  });
});

api("group/add", ({ me, form }) => {
  const group = requireCommunity(form.groupId, "group");
  if (!mayInvite(group, me)) throw new Refusal("群主没有开放邀请");
  const friends = parseFriendUids(me, form.uids).filter((uid) => !groups.member(group.id, uid));
  const banned = friends.find((uid) => membershipStateOf(group.id, uid) === "black");
  if (banned) throw new Refusal(`${quoteUserText(nameOf(banned))}在群黑名单中`);
  checkCapacity(group, friends.length);
  if (friends.length) addFriendsToCommunity(group, me, friends);
  return { need_verify: 0 };
});

api("group/getFriends", ({ me, form: { groupId: id } }) => {
  if (id) checkMember(requireCommunity(id, "group"), me);
  return accountRelations.friends(me.uid).flatMap((uid) => (id && groups.member(id, uid) ? [] : memberFaceOf(uid)));
});

api("group/info", ({ me, form }) => {
  const group = requireCommunity(form.groupId, "group");
  checkMember(group, me);
  communityWatchers.add(group.id, me);
  return {
    createor: group.owner,
    group_id: group.id,
    name: group.name,
    tag: group.tag,
    tags,
    forbidden: 0,
    allow_manage: toFlag(group.allow_manage),
    allow_invite: toFlag(group.allow_invite),
    allow_search: toFlag(group.allow_search),
    members: groups.members(group.id).flatMap(memberFaceOf),
  };
});

api("group/modify", ({ me, form }) => {
  const group = requireManagedCommunity(form.groupId, "group", me);
  const { name = group.name, tag = group.tag } = form;
  if (tag !== group.tag && !tags.some(({ val }) => val === tag)) throw new Refusal("请选择一个标签");
  if (name !== group.name) {
    group.name = parseCommunityTitle(name, group.id);
    announceChange(group.id, `${quoteUserText(me.name)}将群名改为${quoteUserText(group.name)}`, me.uid);
  }
  group.tag = tag;
  group.allow_search = form.allow_search ?? group.allow_search;
  if (group.owner === me.uid) {
    // only the owner changes these, but all clients send them
    group.allow_invite = form.allow_invite ?? group.allow_invite;
    group.allow_manage = form.allow_manage ?? group.allow_manage;
  }
  communityWatchers.tell(group.id);
});

api("group/black", ({ me, form }) => {
  const group = requireManagedCommunity(form.groupId, "group", me);
  return { members: usersByMembershipState(group.id, "black").flatMap(({ uid }) => memberFaceOf(uid)) };
});

api("group/quit", ({ me, form }) => {
  const group = requireCommunity(form.groupId, "group");
  if (groups.member(group.id, me.uid)) quitGroup(group, me);
});
