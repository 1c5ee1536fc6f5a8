import { isFamily } from "../../../wire/numbers";
import type { Finding } from "../../../wire/search";
import { openApi } from "../../server/api";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { relations } from "../../world/relations";
import { facesOf, groups } from "../chat/groups";
import { standingOf } from "../communities/communities";
import { isHidden } from "../room/Room";
import { rooms } from "../room/rooms";

/** Whoever took his wish back may ask again. */
function stateFor(id: number, me: Account | undefined) {
  const standing = me ? standingOf(id, me.uid) : "none";
  return standing === "unmark" ? "none" : standing;
}

const most = 50;
const fansOf = ({ uid }: Account) => relations.fans(uid).length;

/** By the whole number, or by a piece of the name. A room is found with its host; who blocked the asker is not found. */
openApi("search/user", ({ me, form: { k } }) => {
  const keyword = k.trim().toLowerCase();
  if (!keyword) return [];
  const number = keyword.replaceAll("·", ""); // as pages write it
  const fits = (id: number, name: string) => `${id}` === number || name.toLowerCase().includes(keyword);
  const communities = groups
    .all()
    .filter(({ allow_search, id, name, prefix }) => allow_search && (fits(id, name) || prefix.toLowerCase() === keyword))
    .map(
      ({ id, name, icon, prefix }): Finding => ({
        type: "fleet",
        uid: `${id}`,
        name,
        icon,
        hot: 0,
        follow: 0,
        room: "",
        prefix,
        state: stateFor(id, me),
        ...(!isFamily(id) && { members: facesOf(id) }),
      }),
    );
  const open = [...rooms.all.values()].filter((room) => !room.closed && !isHidden(room));
  const hosts = new Map(open.filter(({ config }) => fits(config.rid, config.name)).map((room) => [room.owner, room]));
  const people = [...accounts.all.values()]
    .filter((who) => !isClosed(who) && (fits(who.uid, who.name) || hosts.has(who)) && !(me && relations.isApart(me.uid, who.uid)))
    .sort((a, b) => Number(fits(b.uid, b.name)) - Number(fits(a.uid, a.name)) || fansOf(b) - fansOf(a))
    .map((who): Finding => {
      const { uid, name, icon, title } = who;
      return {
        type: "user",
        uid: `${uid}`,
        name,
        icon,
        hot: title >= 4 ? 1 : 0,
        follow: me && relations.isFollowing(me.uid, uid) ? 1 : 0,
        room: fits(uid, name) ? "" : (hosts.get(who)?.config.name ?? ""),
        prefix: "",
        state: "",
      };
    });
  return [...communities.slice(0, most), ...people.slice(0, most)];
});
