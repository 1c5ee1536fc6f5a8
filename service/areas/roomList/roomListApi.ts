import type { DiscoverySection, ListedRoom } from "../../../wire/discovery";
import { roomSections } from "../../../wire/roomKinds";
import { publicApi } from "../../server/api";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts } from "../../world/accounts";
import { avatarFrameOf } from "../bag/bags";
import { skillCategories } from "../companions/services";
import { banners } from "../discovery/banners";
import { rankedAccountFinder } from "../rank/ranked";
import { roomKindOf, roomsOfType } from "../room/lists";
import { displayedOnlineCount, isBossSeat, type Room, visibleVisitors, waitsForPlayers } from "../room/Room";
import { allRoomsKey, weeklyTipRanking } from "../room/tips";

const peopleIn = (kinds: object) =>
  Object.keys(kinds)
    .flatMap(roomsOfType)
    .reduce((sum, room) => sum + visibleVisitors(room).length, 0);
const tabs = (kinds: Record<string, { name: string }>): DiscoverySection => ({
  display: true,
  tab: Object.fromEntries(Object.entries(kinds).map(([kind, { name }]) => [kind, name])),
});

/** The user who gave most this week, for the link to the rankings. Skips users who are hidden in any of these. */
function leader() {
  const finds = (["all", "sweet", "title"] as const).map((place) => rankedAccountFinder(place));
  const first = weeklyTipRanking(allRoomsKey, "from").find(({ uid }) => finds.every((find) => find(uid)));
  const { icon = "", title = 0 } = accounts.get(first?.uid ?? 0) ?? {};
  return { icon, title };
}

publicApi("room/found", () => ({
  manito: {
    display: true,
    games: skillCategories.flatMap(({ data }) => data.map((game) => ({ ...game, icon: `skill/${game.cid}.png` }))),
  },
  joy: { ...tabs(roomSections.joy), online: peopleIn(roomSections.joy) },
  black: tabs(roomSections.black),
  game: tabs(roomSections.game),
  nearby: { display: true },
  appearance: { display: true },
  rank: { display: true, ...leader() },
  active: { display: true, title: banners[0]?.title ?? "" },
}));

const groups: Record<string, string> = { vip: "贵族", fleet: "家族" };

function rowOf(room: Room, me: Account | undefined): ListedRoom {
  const { config, owner, list } = room;
  const kind = roomKindOf(room);
  const people = visibleVisitors(room).map(({ who }) => who);
  const plays = room.game !== "" || config.property === "game";
  return {
    rid: config.rid,
    uid: owner.uid,
    online_num: displayedOnlineCount(room),
    real: people.length,
    utitle: owner.title,
    num_boy: people.filter(({ sex }) => sex === 1).length,
    num_girl: people.filter(({ sex }) => sex === 2).length,
    boss_uid: list.find(({ position }) => isBossSeat(room, position))?.uid ?? 0,
    password: room.password ? 1 : 0,
    property: config.property,
    name: config.name,
    prefix: config.prefix || (groups[config.property] ?? ""),
    icon: config.icon,
    uname: owner.name,
    types: config.types,
    effect: avatarFrameOf(owner),
    typeName: {
      label: kind.name,
      val: kind.type,
      color: kind.color,
      isFollow: me && accountRelations.isFollowing(me.uid, owner.uid) ? 1 : 0,
    },
    isgame: plays ? 1 : 0,
    state: plays && waitsForPlayers(room) ? "wait" : "",
  };
}

publicApi("room/list", ({ me, form }) => roomsOfType(form.type).map((room) => rowOf(room, me)));
