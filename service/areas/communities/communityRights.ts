import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { type Group, groups } from "../chat/groups";
import { communityNoun, maxMembers, requireCommunity } from "./communities";

export function checkMember({ id }: Group, { uid }: Account) {
  if (!groups.member(id, uid)) throw new Refusal(`你不在这个${communityNoun(id)}里`);
}

function checkManager({ id }: Group, { uid }: Account) {
  if (!groups.mayManage(id, uid)) throw new Refusal("只有管理员可以进行此操作");
}

/** Finds a family or a group for a manager, who may change it and see what is for managers only. */
export function requireManagedCommunity(id: number, kind: "fleet" | "group", me: Account): Group {
  const group = requireCommunity(id, kind);
  checkManager(group, me);
  return group;
}

export function checkFounder({ id, owner }: Group, { uid }: Account) {
  if (owner !== uid) throw new Refusal(`只有${communityNoun(id)}的创始人可以进行此操作`);
}

/** Managers, and all members if the owner allows it. */
export const mayInvite = ({ id, allow_invite }: Group, { uid }: Account) =>
  groups.mayManage(id, uid) || (allow_invite && !!groups.member(id, uid));

/** Whether a manager may mute or remove this user: not the owner, and not himself. */
export const mayModerate = (group: Group, me: Account, uid: number) =>
  groups.mayManage(group.id, me.uid) && uid !== group.owner && uid !== me.uid;

export function checkMayModerate(group: Group, me: Account, uid: number) {
  checkManager(group, me);
  if (!mayModerate(group, me, uid)) throw new Refusal(uid === me.uid ? "不能对自己进行此操作" : "不能对创始人进行此操作");
}

export function checkCapacity({ id }: Group, coming = 1) {
  if (groups.size(id) + coming > maxMembers) throw new Refusal(`${communityNoun(id)}人数已满`);
}
