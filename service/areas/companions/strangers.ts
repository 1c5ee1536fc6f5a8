import { ageOf } from "../../../wire/age";
import { isSystemUser } from "../../../wire/houseAccounts";
import type { NearbyPerson } from "../../../wire/nearby";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { now } from "../../world/clock";
import { presence } from "../../world/presence";
import { rooms } from "../room/rooms";
import { skillSummariesOf } from "./companionSkills";
import { interestsOf } from "./interests";
import { introductionOf } from "./introductionOf";
import { takesOrders } from "./offers";

/** The users that this user can discover: not closed, not blocked. */
export const strangersTo = (me: Account | undefined) =>
  [...accounts.all.values()].filter(
    (who) => who !== me && !isSystemUser(who.uid) && !isClosed(who) && !(me && accountRelations.isEitherBlocked(me.uid, who.uid)),
  );

type Purpose = Pick<NearbyPerson, "_name" | "_pid" | "_isinterest">;

export const gamePurpose = (game: string): Purpose => ({ _name: game, _pid: 0, _isinterest: game ? 1 : 0 });

/** Why to meet a user: his most ordered skill, or an interest of his. */
export function purposeOf(who: Account): Purpose {
  const [skill] = takesOrders(who) ? skillSummariesOf(who).sort((a, b) => b.num - a.num) : [];
  return skill ? { _name: skill.name, _pid: skill.cid, _isinterest: 0 } : gamePurpose(interestsOf(who)[0]?.name ?? "");
}

/** A user's row in a list of strangers. */
export function strangerRowOf(who: Account, me: Account | undefined): Omit<NearbyPerson, "position" | keyof Purpose> {
  const { uid, icon, name, sex, sign } = who;
  const room = rooms.whereaboutsOf(uid);
  return {
    uid,
    icon,
    name,
    sex,
    sign,
    age: ageOf(who.birthday, now()),
    online: presence.isOnline(uid) ? 1 : 0,
    online_diff: presence.lastSeenAgo(uid),
    in_room: room?.rid ?? 0,
    room_tag_new: room?.prefix ?? "",
    _audio: introductionOf(who),
    follow: me && accountRelations.isFollowing(me.uid, uid) ? 1 : 0,
  };
}
