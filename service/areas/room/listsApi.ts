import type { VisitorEntry } from "../../../wire/roomManage";
import { api, ReplyWithExtras } from "../../server/api";
import { type Account, accounts, nameOf } from "../../world/accounts";
import { dateAndTime } from "../../world/times";
import { bansOf } from "./bans";
import { requirePurview } from "./changeRoom";
import { listedAccount } from "./listedAccount";
import { managerLogOf } from "./managerLog";
import { purviewOf, type Room, seatOf, visibleVisitors } from "./Room";
import { rooms } from "./rooms";
import { incomeOf, tipsOf } from "./tips";

function member(room: Room, who: Account): VisitorEntry {
  const mic = Number(!!seatOf(room, who.uid));
  const purview = purviewOf(room, who.uid);
  if (purview === "normal") return { ...listedAccount(who), mic };
  return { ...listedAccount(who), mic, role: purview === "createor" ? purview : "admin" };
}

/** Returns the visitors: owner and managers first, then seated users. Hidden visitors are left out. */
api("room/online", ({ me, form }) => {
  const room = rooms.find(form.rid);
  requirePurview(room, me, "admin");
  const rank = ({ role, mic }: VisitorEntry) => (role === "createor" ? 4 : 0) + (role === "admin" ? 2 : 0) + mic;
  return visibleVisitors(room)
    .map(({ who }) => member(room, who))
    .sort((a, b) => rank(b) - rank(a));
});

api("room/admins", ({ me, form }) => {
  const room = rooms.find(form.rid);
  requirePurview(room, me, "createor");
  const known = [...room.managers.keys()].flatMap((uid) => accounts.get(uid) ?? []);
  return known.map((who) => ({ ...member(room, who), role: "admin" }));
});

api("room/forbiddenLog", ({ me, form }) => {
  const room = rooms.find(form.rid);
  requirePurview(room, me, "admin");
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
  requirePurview(room, me, "admin");
  return managerLogOf(room.config.rid).map(({ at, pieces }) => {
    const texts = pieces.map((piece) => (typeof piece === "number" ? { k: nameOf(piece), v: 1 } : { k: piece, v: 0 }));
    return { strs: Object.fromEntries(texts.entries()), dateline: dateAndTime(at) };
  });
});

api("room/packageLog", ({ me, form }) => {
  const room = rooms.find(form.rid);
  requirePurview(room, me, "admin");
  return tipsOf(room.config.rid).map(({ from, to, money, at }) => ({
    from: { name: nameOf(from) },
    to: { name: nameOf(to) },
    money,
    dateline: dateAndTime(at),
  }));
});

api("room/cash", ({ me, form }) => {
  const room = rooms.find(form.rid);
  requirePurview(room, me, "createor");
  const days = incomeOf(room.config.rid);
  return new ReplyWithExtras(days, { money: days.reduce((sum, { money }) => sum + money, 0) });
});
