import { ageOf } from "../../../wire/age";
import type { NearbyPerson } from "../../../wire/nearby";
import { isSystemUser } from "../../../wire/numbers";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { now } from "../../world/clock";
import { presence } from "../../world/presence";
import { relations } from "../../world/relations";
import { rooms } from "../room/rooms";
import { interestsOf } from "./interests";
import { introductionOf } from "./introductions";

/** Whom somebody may come to know: people who are still here, and did not part with him. */
export const strangersTo = (me: Account | undefined) =>
  [...accounts.all.values()].filter(
    (who) => who !== me && !isSystemUser(who.uid) && !isClosed(who) && !(me && relations.isApart(me.uid, who.uid)),
  );

/** Somebody in a list of strangers. */
export function rowOf(who: Account, me: Account | undefined): Omit<NearbyPerson, "position"> {
  const { uid, icon, name, sex, sign } = who;
  const room = rooms.whereaboutsOf(uid);
  const [wish] = interestsOf(who);
  return {
    ...{ uid, icon, name, sex, sign },
    age: ageOf(who.birthday, now()),
    online: presence.isOnline(uid) ? 1 : 0,
    online_diff: presence.lastSeenAgo(uid),
    in_room: room?.rid ?? 0,
    room_tag_new: room?.prefix ?? "",
    _name: wish?.name ?? "",
    _pid: 0,
    _isinterest: wish ? 1 : 0,
    _audio: introductionOf(who),
    follow: me && relations.isFollowing(me.uid, uid) ? 1 : 0,
  };
}
