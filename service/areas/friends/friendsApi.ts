/*
 * Serves the lists of friends, followed people, fans and families, and lets a user follow or
 * unfollow others. Each list is cut to a page of ids or families first, and only that page is
 * turned into rows. For fans, loading the first page stores who is new in `fresh` and then marks
 * them as seen, and later pages read that stored set.
 */
import type { Friend } from "../../../wire/friends";
import { api } from "../../server/api";
import { pageOf } from "../../server/pageOf";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isAppUser } from "../../world/accounts";
import { presence } from "../../world/presence";
import { Refusal } from "../../world/Refusal";
import { groupAvatarsOf, groups } from "../chat/groups";
import { sendCommand } from "../chat/messages";
import { contactsOf } from "../chat/written";
import { bestSkillOf } from "../companions/companions";
import { rooms } from "../room/rooms";

accountRelations.onFans((uid) => isAppUser(uid) && sendCommand(uid, "friend.change", {})); // updates open lists of fans

const nobody: Friend = {
  uid: 0,
  name: "",
  mark: "",
  icon: "",
  sign: "",
  tag: "",
  sex: 0,
  title: 0,
  online: 0,
  online_dateline: 0,
  online_dateline_diff: "",
  redpoint: 0,
  room: 0,
  roomicon: "",
  room_prefix: "",
};

/**
 * Returns an array so that flatMap drops ids without an account. A page can therefore hold fewer
 * rows than its size.
 */
function rowOf(uid: number, me: Account): Friend[] {
  const who = accounts.get(uid);
  if (!who) return [];
  const { name, icon, sign, sex, title } = who;
  const room = rooms.whereaboutsOf(uid);
  return [
    {
      ...nobody,
      uid,
      name,
      icon,
      sign,
      sex,
      title,
      tag: bestSkillOf(who),
      mark: accountRelations.markOf(me.uid, uid),
      online: Number(presence.isOnline(uid)),
      online_dateline: Math.floor(presence.lastSeen(uid) / 1000),
      online_dateline_diff: presence.lastSeenAgo(uid),
      room: room?.rid ?? 0,
      roomicon: room?.icon ?? "",
      room_prefix: room?.prefix ?? "",
    },
  ];
}

const groupRow = ({ id, name, icon }: ReturnType<typeof groups.of>[number]): Friend => ({
  ...nobody,
  uid: id,
  name,
  icon,
  members: groupAvatarsOf(id),
});

/**
 * Has no entry for "group", so friend/data must handle that type before it looks up a function
 * here.
 */
const people = { follow: accountRelations.followed, friend: accountRelations.friends, fans: accountRelations.fans };

/** The fans who were new when each user last opened the list, so that its later pages mark them, too. */
const fresh = new Map<number, ReadonlySet<number>>();

api("friend/data", ({ me, form }) => {
  const { type, page = 1, pageSize = 20 } = form;
  // Keeps the size between 1 and 1000: 0 becomes 1, and 5000 becomes 1000.
  const size = Math.min(1000, Math.max(1, pageSize));
  if (type === "group") return pageOf(groups.of(me.uid), page, size).rows.map(groupRow);
  const rows = pageOf(people[type](me.uid), page, size).rows.flatMap((uid) => rowOf(uid, me));
  if (type !== "fans") return rows;
  // A request without a page only reports that the user opens the list. New fans stay marked, as the list loads next.
  if (form.page !== undefined && page <= 1) {
    // The new fans must be copied before seeFans, which leaves none to be found as new afterwards.
    fresh.set(me.uid, new Set(accountRelations.newFans(me.uid)));
    accountRelations.seeFans(me.uid);
  }
  // Reads the stored set rather than the current new fans, which are already seen by now. Without
  // a stored set no row is marked.
  return rows.map((row) => ({ ...row, redpoint: Number(fresh.get(me.uid)?.has(row.uid) ?? false) }));
});

api("friend/follow", ({ me, form: { uid } }) => {
  if (uid === me.uid || !accounts.get(uid)) throw new Refusal("无法关注此用户");
  // A block in either direction prevents the follow, and one text covers both cases.
  if (accountRelations.isEitherBlocked(me.uid, uid)) throw new Refusal("对方在你的黑名单中，或已将你拉黑");
  accountRelations.follow(me.uid, uid);
});

api("friend/unfollow", ({ me, form: { uid } }) => {
  accountRelations.unfollow(me.uid, uid);
});

// The set removes people who are both followed and contacts.
api("friend/familiar", ({ me }) => [...new Set([...accountRelations.followed(me.uid), ...contactsOf(me.uid)])]);
