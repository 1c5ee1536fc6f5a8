/*
 * Answers requests for a room's rankings and lets a user hide from them. A request picks a builder
 * by its ranking type, and the builder returns rows already in their final order, because the
 * request only filters and cuts them. Users who hide, or whose whereabouts the asking user may not
 * know, are left out at that point, so builders need not care about either.
 */
import { hideableRankings } from "../../../wire/ranks";
import type { RankRow, RoomRanking } from "../../../wire/roomManage";
import { minTitleToHide } from "../../../wire/vip";
import { api, ReplyWithExtras } from "../../server/api";
import { accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { listedAccount } from "./listedAccount";
import { mayKnowVisitorsOf } from "./presenceOf";
import type { Room } from "./Room";
import { daysLeftText, guardsIn } from "./roomGuards";
import { rooms } from "./rooms";
import { pairsOf, weeklyTipRanking } from "./tips";
import { hideFromRanking, isHiddenFromRanking } from "./unranked";

/** Users who gave most this week, or received most. */
const week = (side: "from" | "to") => (room: Room) =>
  weeklyTipRanking(room.config.rid, side).flatMap(({ uid, money }) => {
    const who = accounts.get(uid);
    return who ? [{ ...listedAccount(who), money }] : [];
  });

/** Pairs of giver and receiver, by the total value of the gifts between them. */
function sweet({ config }: Room) {
  return [...pairsOf(config.rid)].flatMap(({ from, to, total }) => {
    const [giver, taker] = [accounts.get(from), accounts.get(to)];
    // A pair needs both accounts, so one missing account drops the whole row.
    if (!giver || !taker) return [];
    const first = { uid: from, uicon: giver.icon, uname: giver.name, utitle: giver.title, uvip: giver.vip };
    return [{ ...first, toid: to, toicon: taker.icon, toname: taker.name, tovip: taker.vip, money: total }];
  });
}

/** Each guard with his highest level. */
function defend(room: Room) {
  const guards = guardsIn(room);
  return [...new Set(guards.map(({ uid }) => uid))].flatMap((uid) => {
    const who = accounts.get(uid);
    // `guardsIn` puts the lowest level number first and that is the highest rank, so the first
    // match is the best. With levels 3 and 1, `best` is 1, `has` is [1, 3], and `expire` counts
    // only the days of level 1.
    const [best, ...others] = guards.filter((guard) => guard.uid === uid);
    if (!who || !best) return [];
    const has = [...new Set([best, ...others].map(({ level }) => level))];
    return [{ uid, icon: who.icon, name: who.name, defend: best.level, expire: daysLeftText(best), has }];
  });
}

const nobles = ({ visitors, hidden }: Room) =>
  [...visitors.values()]
    .filter(({ who }) => who.title > 0 && !hidden.has(who.uid))
    .map(({ who }) => listedAccount(who))
    .sort((a, b) => b.title - a.title || b.vip - a.vip);

const rankings: Record<RoomRanking, (room: Room) => (RankRow & { uid: number })[]> = {
  week: week("from"),
  charm_week: week("to"),
  sweet,
  defend,
  vip: nobles,
};

api("room/top", ({ me, form }) => {
  const room = rooms.findFor(me.uid, form.rid);
  const rows = rankings[form.tp](room);
  // Takes the number from the room found, not from the form: `findFor` gives strangers room 0 in
  // place of an unlisted room.
  const hides = (uid: number) => isHiddenFromRanking(room.config.rid, uid);
  const isTold = mayKnowVisitorsOf(room, me);
  const isShown = (uid: number) => !hides(uid) && isTold(uid);
  // Rows of pairs also name a receiver, and disappear if either of the two may not be shown.
  const shown = rows.filter((row) => isShown(row.uid) && (!("toid" in row) || isShown(row.toid)));
  // Cutting after the filter lets later rows move up into the places of hidden ones.
  return new ReplyWithExtras(shown.slice(0, 100), { hideRank: hides(me.uid) });
});

const houseRankings: number[] = Object.values(hideableRankings);

/** Hides or shows the user in the rankings of a room, or in one ranking across all rooms. */
api("room/topset", ({ me, form: { rid, hide: hides } }) => {
  // Called only for its refusal when no such room exists. The numbers of house rankings skip it,
  // as they stand for no room here.
  if (!houseRankings.includes(rid)) rooms.find(rid);
  if (me.title < minTitleToHide.inRankings) throw new Refusal("爵位达到伯爵后才能隐身");
  hideFromRanking(rid, me.uid, hides);
});
