import type { NamedUser, PeerProfile, UserState } from "../../../wire/account";
import { publicApi } from "../../server/api";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { presence } from "../../world/presence";
import { requireGroupInfo } from "../chat/groups";
import { guardsOf } from "../guard/guards";
import { isHelpDesk } from "../help/helpDesk";
import { rooms } from "../room/rooms";

const named = (user: Account, me?: Account): NamedUser => ({
  uid: user.uid,
  version: 1,
  name: user.name,
  mark: me ? accountRelations.markOf(me.uid, user.uid) : "",
  icon: user.icon,
});

const peer = (user: Account, me: Account): PeerProfile => ({
  ...named(user, me),
  title: user.title,
  rid: state(user, me).room,
  need_verify: 0,
  _friend: Number(accountRelations.isFollowing(me.uid, user.uid)),
  _defend: Number(guardsOf(user).some(({ uid }) => uid === me.uid)),
  stranger_msg: Number(user.strangers),
  _fans: Number(accountRelations.isFollowing(user.uid, me.uid)),
  _familiar_r: Number(accountRelations.isFriend(me.uid, user.uid)),
  _service: Number(isHelpDesk(user.uid)),
});

publicApi("cloud/profile", ({ me, form: { type, uid, relationship } }) => {
  if (type === "group") return requireGroupInfo(uid, me);
  const user = accounts.find(uid);
  return me && relationship ? peer(user, me) : named(user, me);
});

/** A user's online state and room. Both are hidden if one of the two users has blocked the other. */
const state = ({ uid }: Account, me?: Account): UserState => {
  const isGone = !!me && accountRelations.isEitherBlocked(me.uid, uid);
  const room = isGone ? undefined : rooms.whereaboutsOf(uid);
  return {
    uid,
    online: Number(!isGone && presence.isOnline(uid)),
    room: room?.rid ?? 0,
    roomicon: room?.icon ?? "",
    prefix: room?.prefix ?? "",
  };
};

publicApi("cloud/all", ({ me, form }) => {
  const users = [...new Set(form.uids)].flatMap((uid) => accounts.get(uid) ?? []);
  return { config: users.map((user) => state(user, me)), users: users.map((user) => named(user, me)) };
});
