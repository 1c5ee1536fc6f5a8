import { api } from "../../server/api";
import { type Account, accounts, nameOf } from "../../world/accounts";
import { now } from "../../world/clock";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { type Group, groups } from "../chat/groups";
import {
  announceChange,
  communityNoun,
  membershipStateOf,
  removeMember,
  requireCommunity,
  setMembershipState,
} from "./communities";
import { checkMayModerate, checkMember, mayModerate } from "./communityRights";
import { communityWatchers } from "./communityWatchers";

/** A month, in minutes. */
const maxMute = 43_200;

function cardOf(group: Group, me: Account, asked: number) {
  checkMember(group, me);
  communityWatchers.add(group.id, me);
  const { uid, name, icon } = accounts.find(asked);
  const isAdmin = mayModerate(group, me, uid);
  const known = membershipStateOf(group.id, uid);
  const state = known === "normal" || isAdmin ? known : "none"; // applications and bans are for managers only
  return { state, card: { name, icon, isAdmin, forbidden: groups.mutedUntil(group.id, uid) } };
}

api("fleet/user", ({ me, form: { groupId, uid } }) => {
  const family = requireCommunity(groupId, "fleet");
  const { card, state } = cardOf(family, me, uid);
  return { ...card, state, isSuperAdmin: uid === family.owner };
});

api("group/user", ({ me, form: { groupId, uid } }) => {
  const { card, state } = cardOf(requireCommunity(groupId, "group"), me, uid);
  return { ...card, deleted: state === "black" ? 3 : 0 };
});

// Families and groups have the same requests for managing a member.
for (const kind of ["fleet", "group"] as const) {
  const treated = (me: Account, groupId: number, uid: number) => {
    const group = requireCommunity(groupId, kind);
    checkMayModerate(group, me, accounts.find(uid).uid);
    return group;
  };

  api(`${kind}/forbidden`, ({ me, form: { groupId, uid, duration: minutes } }) => {
    const group = treated(me, groupId, uid);
    if (!groups.member(group.id, uid)) throw new Refusal("对方已不是成员");
    if (!Number.isInteger(minutes) || minutes < 0 || minutes > maxMute) throw new Refusal("禁言时长有误");
    const until = Math.ceil(now() / 1000) + minutes * 60;
    // an earlier mute that lasts longer stays, as two managers may mute a member at the same time
    groups.mute(group.id, uid, minutes && Math.max(until, groups.mutedUntil(group.id, uid)));
    announceChange(
      group.id,
      minutes ? `${quoteUserText(nameOf(uid))}被禁言了` : `${quoteUserText(nameOf(uid))}可以发言了`,
      me.uid,
    );
    return { forbidden: groups.mutedUntil(group.id, uid) };
  });

  api(`${kind}/remove`, ({ me, form: { groupId, uids: uid, deleted: isBan } }) => {
    const group = treated(me, groupId, uid);
    if (!isBan && !groups.member(group.id, uid)) return;
    removeMember(
      group,
      uid,
      isBan ? "black" : "delete",
      `${quoteUserText(nameOf(uid))}被移出了${communityNoun(group.id)}`,
      me.uid,
    );
    communityWatchers.tell(group.id, uid);
  });

  api(`${kind}/back`, ({ me, form: { groupId, uid } }) => {
    const group = treated(me, groupId, uid);
    if (membershipStateOf(group.id, uid) !== "black") return;
    setMembershipState(group.id, uid, "delete");
    communityWatchers.tell(group.id, uid);
  });
}
