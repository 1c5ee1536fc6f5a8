/*
 * Matches one keyword against groups, open rooms and accounts, and returns group hits followed by
 * user hits in one list. A matching room is not a hit itself: it only adds its owner to the
 * people. The endpoint is public, so `me` may be undefined. Membership then counts as "none",
 * nobody is marked as followed, and no blocks are applied.
 */
import type { SearchHit } from "../../../wire/search";
import { publicApi } from "../../server/api";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { groups } from "../chat/groups";
import { communityPictureOf, membershipStateOf } from "../communities/communities";
import { isUnlistedRoom } from "../room/Room";
import { rooms } from "../room/rooms";

/** The user's relation to a family. After a withdrawn application he can apply again. */
function stateFor(id: number, me: Account | undefined) {
  const standing = me ? membershipStateOf(id, me.uid) : "none";
  return standing === "unmark" ? "none" : standing;
}

const maxResults = 50;
const fansOf = ({ uid }: Account) => accountRelations.fans(uid).length;

/** Finds groups and users by id or a part of the name, and rooms by their host. Leaves out users if one has blocked the other. */
publicApi("search/user", ({ me, form: { k } }) => {
  const keyword = k.trim().toLowerCase();
  // An empty keyword is contained in every name, so it would match everything.
  if (!keyword) return [];
  const number = keyword.replaceAll("·", ""); // pages format ids with dots
  // An id must match in full, while a part of a name is enough: "12" finds id 12 but not id 123.
  const fits = (id: number, name: string) => `${id}` === number || name.toLowerCase().includes(keyword);
  const communities = groups
    .all()
    .filter(({ allow_search, id, name, prefix }) => allow_search && (fits(id, name) || prefix.toLowerCase() === keyword))
    .map((group): SearchHit => {
      const { id, name, prefix } = group;
      const icon = communityPictureOf(group);
      return { type: "fleet", uid: `${id}`, name, icon, hot: 0, follow: 0, prefix, state: stateFor(id, me) };
    });
  const open = [...rooms.all.values()].filter((room) => !room.closed && !isUnlistedRoom(room));
  // Holds account objects, not ids, so `hosts.has(who)` below compares by identity.
  const hosts = new Set(open.filter(({ config }) => fits(config.rid, config.name)).map(({ owner }) => owner));
  // Users who match themselves come before those found only through their room. Within each part,
  // more fans come first.
  const people = [...accounts.all.values()]
    .filter(
      (who) =>
        !isClosed(who) &&
        (fits(who.uid, who.name) || hosts.has(who)) &&
        !(me && accountRelations.isEitherBlocked(me.uid, who.uid)),
    )
    .sort((a, b) => Number(fits(b.uid, b.name)) - Number(fits(a.uid, a.name)) || fansOf(b) - fansOf(a))
    .map(({ uid, name, icon, title }): SearchHit => {
      const follow = me && accountRelations.isFollowing(me.uid, uid) ? 1 : 0;
      return { type: "user", uid: `${uid}`, name, icon, hot: title >= 4 ? 1 : 0, follow, prefix: "", state: "" };
    });
  // The limit applies to each kind separately, so a reply has up to 100 hits.
  return [...communities.slice(0, maxResults), ...people.slice(0, maxResults)];
});
