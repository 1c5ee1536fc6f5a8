import { hideouts } from "../../../wire/ranks";
import type { Member, RankRow } from "../../../wire/roomManage";
import { mayHide } from "../../../wire/vip";
import { api, Reply } from "../../server/api";
import { type Account, accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { incomeOf, pairsOf, tipsOf, weekOf } from "../gift/tips";
import { daysLeft, guardsIn } from "../guard/roomGuards";
import { hide, hidesIn } from "../rank/unranked";
import { actsOf } from "./acts";
import { bansOf } from "./bans";
import { demand } from "./change";
import { purviewOf, type Room, seatOf } from "./Room";
import { rooms } from "./rooms";

const nameOf = (uid: number) => accounts.get(uid)?.name ?? "";
/** "12-23 20:45", by the clock of Beijing. */
const timeOf = (ms: number) => new Date(ms + 8 * 3_600_000).toISOString().slice(5, 16).replace("T", " ");

const person = ({ uid, name, icon, birthday, sex, title, vip }: Account) => {
  return { uid, name, icon, birthday: Date.parse(birthday) / 1000 || 0, sex, title, vip };
};

function member(room: Room, who: Account): Member {
  const purview = purviewOf(room, who.uid);
  const role = purview === "createor" ? { role: purview } : purview !== "normal" ? { role: "admin" as const } : {};
  return { ...person(who), ...role, mic: Number(!!seatOf(room, who.uid)) };
}

/** Owner and managers first, then those on seats. Whoever came in unseen is not seen here either. */
api("room/online", ({ me, form }) => {
  const room = rooms.find(form.rid);
  demand(room, me, "admin");
  const rank = ({ role, mic }: Member) => (role === "createor" ? 4 : 0) + (role === "admin" ? 2 : 0) + mic;
  return [...room.visitors.values()]
    .map(({ who }) => member(room, who))
    .filter(({ uid, mic }) => mic || !room.hidden.has(uid))
    .sort((a, b) => rank(b) - rank(a));
});

api("room/admins", ({ me, form }) => {
  const room = rooms.find(form.rid);
  demand(room, me, "createor");
  const known = [...room.managers.keys()].flatMap((uid) => accounts.get(uid) ?? []);
  return known.map((who) => ({ ...member(room, who), role: "admin" }));
});

api("room/forbiddenLog", ({ me, form }) => {
  const room = rooms.find(form.rid);
  demand(room, me, "admin");
  return bansOf(room.config.rid).map(({ uid, since, until }) => ({
    uid,
    name: nameOf(uid),
    icon: accounts.get(uid)?.icon ?? "",
    dateline: Math.floor(since / 1000),
    duration: Math.round((until - since) / 1000),
  }));
});

api("room/adminrecords", ({ me, form }) => {
  const room = rooms.find(form.rid);
  demand(room, me, "admin");
  return actsOf(room.config.rid).map(({ at, pieces }) => {
    const texts = pieces.map((piece) => (typeof piece === "number" ? { k: nameOf(piece), v: 1 } : { k: piece, v: 0 }));
    return { strs: Object.fromEntries(texts.entries()), dateline: timeOf(at) };
  });
});

api("room/packageLog", ({ me, form }) => {
  const room = rooms.find(form.rid);
  demand(room, me, "admin");
  return tipsOf(room.config.rid).map(({ from, to, money, at }) => ({
    from: { name: nameOf(from) },
    to: { name: nameOf(to) },
    money,
    dateline: timeOf(at),
  }));
});

api("room/cash", ({ me, form }) => {
  const room = rooms.find(form.rid);
  demand(room, me, "createor");
  const days = incomeOf(room.config.rid);
  return new Reply(days, { money: days.reduce((sum, { money }) => sum + money, 0) });
});

const week = (side: "from" | "to") => (room: Room) =>
  weekOf(room.config.rid, side).flatMap(({ uid, money }) => {
    const who = accounts.get(uid);
    return who ? [{ ...person(who), money }] : [];
  });

function sweet({ config }: Room) {
  return [...pairsOf(config.rid)].flatMap(({ from, to, total }) => {
    const [giver, taker] = [accounts.get(from), accounts.get(to)];
    if (!giver || !taker) return [];
    const first = { uid: from, uicon: giver.icon, uname: giver.name, utitle: giver.title, uvip: giver.vip };
    return [{ ...first, toid: to, toicon: taker.icon, toname: taker.name, tovip: taker.vip, money: total }];
  });
}

/** Each guard with the best that he is. */
function defend(room: Room) {
  const guards = guardsIn(room);
  return [...new Set(guards.map(({ uid }) => uid))].flatMap((uid) => {
    const who = accounts.get(uid);
    const [best, ...others] = guards.filter((guard) => guard.uid === uid);
    if (!who || !best) return [];
    const has = [...new Set([best, ...others].map(({ level }) => level))];
    return [{ uid, icon: who.icon, name: who.name, defend: best.level, expire: daysLeft(best), has }];
  });
}

const nobles = ({ visitors, hidden }: Room) =>
  [...visitors.values()]
    .filter(({ who }) => who.title > 0 && !hidden.has(who.uid))
    .map(({ who }) => person(who))
    .sort((a, b) => b.title - a.title || b.vip - a.vip);

const rankings = new Map<string | undefined, (room: Room) => (RankRow & { uid: number })[]>([
  ["week", week("from")],
  ["charm_week", week("to")],
  ["sweet", sweet],
  ["defend", defend],
  ["vip", nobles],
]);

api("room/top", ({ me, form }) => {
  const room = rooms.findFor(me.uid, form.rid);
  const rows = rankings.get(form.tp)?.(room);
  if (!rows) throw new Refusal("榜单不存在");
  const hides = (uid: number) => hidesIn(room.config.rid, uid);
  const isShown = (row: (typeof rows)[number]) => !hides(row.uid) && !("toid" in row && hides(row.toid));
  return new Reply(rows.filter(isShown).slice(0, 100), { hideRank: hides(me.uid) });
});

const houseRankings: number[] = Object.values(hideouts);

/** In the rankings of a room, or in one of the whole house. */
api("room/topset", ({ me, form }) => {
  const place = Number(form.rid);
  if (!houseRankings.includes(place)) rooms.find(place);
  if (me.title < mayHide.inRankings) throw new Refusal("爵位达到伯爵后才能隐身");
  hide(place, me.uid, form.hide === "1");
});
