import type { Replies } from "../../../wire/replies";
import { type Account, accounts, nameOf } from "../../world/accounts";
import { now } from "../../world/clock";
import { onWorldLoaded, persistentMap } from "../../world/kept";
import { persistentTimers } from "../../world/persistentTimers";
import { presence } from "../../world/presence";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { ownImage } from "../../world/uploads";
import { type Group, groups } from "../chat/groups";
import { registerSendableExtra } from "../chat/kinds";
import { isUnlistedRoom } from "../room/Room";
import { rooms } from "../room/rooms";
import { titleEndTimes } from "../vip/titles";
import {
  addFriendsToCommunity,
  addMembers,
  announceInGroup,
  deleteFamilyApplications,
  endCommunity,
  membershipStateOf,
  setMembershipState,
  usersByMembershipState,
} from "./communities";
import { parseCommunityTitle } from "./communityForms";
import { checkCapacity, mayInvite } from "./communityRights";
import { communityWatchers } from "./communityWatchers";

/** The user's family. There is at most one. */
export const familyOf = (uid: number) => groups.families().find(({ id }) => groups.member(id, uid));

export function familyEligibilityOf({ uid, title, idcard }: Account): Replies["fleet/start"] {
  const family = familyOf(uid);
  if (family) return { type: family.owner === uid ? "title_ok" : "normal", groupId: family.id };
  if (!title) return { type: titleEndTimes(uid).size ? "title_timeout" : "no_title", groupId: 0 };
  return { type: idcard < 3 ? "no_id" : "title_ok", groupId: 0 };
}

const reasons = new Map([
  ["title_timeout", "贵族已过期，重新购买任一爵位可创建家族"],
  ["no_title", "开通任一爵位可创建家族"],
  ["no_id", "创建家族需要进行身份认证"],
  ["normal", "您已加入家族"],
]);

export function parseFamilyPrefix(text: string): string {
  if (!/^[a-z][a-z\d-]{2,3}$/i.test(text))
    throw new Refusal("家族名称需为3-4个字符(英文字母、数字、-)，第一个字符必须是英语字母");
  return text;
}

function coverIn(me: Account, icon: string): string {
  if (!ownImage(me, icon)) throw new Refusal("请选择一张照片作为家族封面");
  return icon;
}

const week = 7 * 86_400_000;
/** A family ends if fewer members than this were online in a week. */
const minOnline = 5;

const reviews = persistentTimers<number>("familyWeeks", (id) => {
  const family = groups.get(id);
  if (!family) return;
  const present = groups.members(id).filter((uid) => now() - presence.lastSeen(uid) < week);
  if (!accounts.get(family.owner)?.title) return endCommunity(family, "创始人的爵位已过期，家族自动解散");
  if (present.length < minOnline) return endCommunity(family, `7天内在线人数不足${minOnline}人，家族自动解散`);
  reviews.set(id, week);
});

// Prolongs reviews that were due while the service was down, because nobody could come online.
onWorldLoaded(() => {
  for (const { id } of groups.families()) if ((reviews.at(id) ?? now()) < now()) reviews.set(id, week);
});

export function foundFamily(me: Account, wishes: Record<"prefix" | "name" | "icon", string>): number {
  const facts = {
    prefix: parseFamilyPrefix(wishes.prefix),
    name: parseCommunityTitle(wishes.name),
    icon: coverIn(me, wishes.icon),
  };
  const { type, groupId } = familyEligibilityOf(me);
  const own = groups.get(groupId);
  const isAgain = own && Object.entries(facts).every(([key, value]) => own[key as keyof Group] === value);
  if (own && type === "title_ok" && isAgain) return groupId; // the client has repeated its request after a lost response
  if (own || type !== "title_ok") throw new Refusal(reasons.get(type) ?? "您已创建家族");
  const { id } = groups.put({ ...facts, id: groups.newId("family"), owner: me.uid, allow_invite: true });
  deleteFamilyApplications(me.uid);
  reviews.set(id, week);
  announceInGroup(id, `${quoteUserText(me.name)}创建了家族`, me.uid);
  return id;
}

/** How long a new cover is in review before others see it. */
const review = 30_000;
const covers = persistentTimers<number>("familyCovers", (id) => {
  const family = groups.get(id);
  if (family?.tmp_icon) Object.assign(family, { icon: family.tmp_icon, tmp_icon: "" });
});

export function submitFamilyCover(family: Group, me: Account, icon: string | undefined) {
  if (icon === undefined || icon === family.icon || icon === family.tmp_icon) return;
  family.tmp_icon = coverIn(me, icon);
  covers.set(family.id, review);
}

export function applyToFamily(family: Group, { uid }: Account) {
  const standing = membershipStateOf(family.id, uid);
  if (standing === "verify") return;
  if (standing === "black") throw new Refusal("你无法申请加入这个家族");
  if (standing === "normal") throw new Refusal("你已经在这个家族里了");
  if (familyOf(uid)) throw new Refusal("你已加入其它家族");
  setMembershipState(family.id, uid, "verify");
  communityWatchers.tell(family.id, uid);
}

export function withdrawApplication(family: Group, { uid }: Account) {
  const standing = membershipStateOf(family.id, uid);
  if (standing === "normal") throw new Refusal("你已经在这个家族里了");
  if (standing !== "verify") return;
  setMembershipState(family.id, uid, "unmark");
  communityWatchers.tell(family.id, uid);
}

export function answerApplicant(family: Group, me: Account, uid: number, isWelcome: boolean) {
  if (membershipStateOf(family.id, uid) !== "verify") throw new Refusal("申请已被处理或取消");
  if (!isWelcome) {
    setMembershipState(family.id, uid, "reject");
    return communityWatchers.tell(family.id, uid);
  }
  if (familyOf(uid)) throw new Refusal("对方已加入其它家族");
  checkCapacity(family);
  addMembers(family, [uid], `${quoteUserText(nameOf(uid))}加入了家族`, me.uid);
}

/** A friend's relation to the family, or "already" if he is in another one. */
export function friendFamilyState({ id }: Group, uid: number) {
  const standing = membershipStateOf(id, uid);
  if (standing === "black" || standing === "normal") return standing;
  return familyOf(uid) ? "already" : "other";
}

export function addToFamily(family: Group, me: Account, chosen: readonly number[]) {
  const uids = chosen.filter((uid) => !groups.member(family.id, uid)); // some may have been added before a lost response
  if (!uids.length) return;
  const taken = uids.find((uid) => friendFamilyState(family, uid) !== "other");
  if (taken) throw new Refusal(`${quoteUserText(nameOf(taken))}已在其它家族或黑名单中`);
  checkCapacity(family, uids.length);
  addFriendsToCommunity(family, me, uids);
}

/** The owner's open room. A family room comes first. */
export const familyRoomOf = ({ owner }: Group) => {
  const own = [...rooms.all.values()].filter((room) => room.owner.uid === owner && !room.closed && !isUnlistedRoom(room));
  return own.find(({ config }) => config.property === "fleet") ?? own.find(({ config }) => config.property === "vip") ?? own[0];
};

/** When each manager last opened the list of applications. */
const looked = persistentMap<number, number>("familyLooks");
export const markApplicationsSeen = ({ uid }: Account) => void looked.set(uid, now());

/** The user's family, if he manages it and has not seen its newest application. Otherwise 0. */
export function familyWithNewApplicants({ uid }: Account): number {
  const family = familyOf(uid);
  if (!family || !groups.mayManage(family.id, uid)) return 0;
  return usersByMembershipState(family.id, "verify").some(({ since }) => since > (looked.get(uid) ?? 0)) ? family.id : 0;
}

/** Checks an invitation card: the sender may invite, and name and picture are the family's. */
registerSendableExtra("invite_fleet", ({ groupId, name, icon }, uid) => {
  const [family, me] = [groups.get(Number(groupId)), accounts.get(uid)];
  return !!family && !!me && mayInvite(family, me) && family.name === name && family.icon === icon;
});
