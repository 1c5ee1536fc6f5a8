import type { NamedUser, PeerProfile, UserState } from "../../../wire/account";
import type { FamilyChat } from "../../../wire/chat";
import { api, openApi } from "../../server/api";
import { type Account, accounts } from "../../world/accounts";
import { presence } from "../../world/presence";
import { Refusal } from "../../world/Refusal";
import { relations } from "../../world/relations";
import { groups } from "../chat/groups";
import { isHelpDesk } from "../help/helpDesk";
import { rooms } from "../room/rooms";

const named = (user: Account, me?: Account): NamedUser => ({
  uid: user.uid,
  version: 1,
  name: user.name,
  mark: me ? relations.markOf(me.uid, user.uid) : "",
  icon: user.icon,
});

const peer = (user: Account, me: Account): PeerProfile => ({
  ...named(user, me),
  title: user.title,
  rid: state(user, me).room,
  need_verify: 0,
  _friend: Number(relations.isFriend(me.uid, user.uid)),
  _defend: 0,
  stranger_msg: Number(user.strangers),
  _fans: Number(relations.isFollowing(user.uid, me.uid)),
  _familiar_r: Number(relations.isFriend(me.uid, user.uid)),
  _service: Number(isHelpDesk(user.uid)),
});

/** Its picture is made of its first members. */
function namedGroup(id: number, me?: Account): NamedUser {
  const group = groups.get(id);
  if (!me || !group?.members.includes(me.uid)) throw new Refusal("群组不存在");
  const members = group.members.slice(0, 9).map((uid) => ({ icon: accounts.get(uid)?.icon ?? "" }));
  return { uid: id, version: 1, name: group.name, mark: "", icon: group.icon, members };
}

api("fleet/config", ({ me, form }): FamilyChat => {
  const family = groups.get(Number(form.groupId));
  const { uid, name, icon, version, members = [] } = namedGroup(Number(form.groupId), me);
  const ok = !family?.muted.includes(me.uid);
  return { uid, name, icon, version, members, need_verify: 0, ok, msg: ok ? "" : "你已被禁言", roomId: 0, num: 0 };
});

openApi("cloud/profile", ({ me, query }) => {
  if (query.type === "group") return namedGroup(Number(query.uid), me);
  const user = accounts.get(Number(query.uid));
  if (!user) throw new Refusal("用户不存在");
  return me && query.relationship === "1" ? peer(user, me) : named(user, me);
});

/** Of two who are apart neither learns where the other one is. */
const state = ({ uid }: Account, me?: Account): UserState => {
  const isGone = !!me && relations.isApart(me.uid, uid);
  const room = isGone ? undefined : rooms.whereaboutsOf(uid);
  return {
    uid,
    online: Number(!isGone && presence.isOnline(uid)),
    room: room?.rid ?? 0,
    roomicon: room?.icon ?? "",
    prefix: room?.prefix ?? "",
  };
};

openApi("cloud/all", ({ me, form }) => {
  const uids = new Set((form.uids ?? "").split(",").map(Number));
  const users = [...uids].flatMap((uid) => accounts.get(uid) ?? []);
  return { config: users.map((user) => state(user, me)), users: users.map((user) => named(user, me)) };
});
