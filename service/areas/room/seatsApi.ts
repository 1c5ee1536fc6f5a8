/*
 * Turns seat and queue requests into calls on a room, whose functions throw a `Refusal` if a rule
 * forbids them. The queue request serves three purposes, chosen by its position: -2 reads the
 * queue, -3 leaves it, and others ask for a seat.
 */
import { ageOf } from "../../../wire/age";
import { api } from "../../server/api";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { Refusal } from "../../world/Refusal";
import { opMic } from "./manage";
import { mayKnowVisitorsOf } from "./presenceOf";
import { findFreeSeat, hasRoomPurview, type Room } from "./Room";
import { guardsFor } from "./roomGuards";
import { rooms } from "./rooms";
import { joinMic, joinQueue, leavelMic, leaveQueue } from "./seats";

// Without a uid the user means himself. `joinMic` compares the accounts by identity, so the lookup
// has to give the same object as `me`, or else his own wish would need a manager's rank.
api("room/joinMic", ({ me, form: { rid, position, uid = me.uid } }) =>
  joinMic(rooms.find(rid), me, position, accounts.find(uid)),
);

api("room/leavelMic", ({ me, form: { rid, uid } }) => leavelMic(rooms.find(rid), me, uid));

api("room/opMic", ({ me, form: { rid, op, position, duration = 0 } }) =>
  opMic(rooms.find(rid), me, { op, position, minutes: duration }),
);

api("room/queue", ({ me, form: { rid, position, boss = false } }) => {
  const room = rooms.findFor(me.uid, rid);
  const isTold = mayKnowVisitorsOf(room, me);
  if (position === -2) return room.queue.filter((waiting) => waiting.boss === boss && isTold(waiting.uid)).map(toRow);
  if (position === -3) return leaveQueue(room, me);
  // managers, who assign the seats, take a free one at once
  const isFree = boss ? room.list.at(-1)?.uid === 0 : findFreeSeat(room) !== undefined;
  // The boss's seat is the last one, position 7 of eight or 8 of nine. Otherwise -1 lets `joinMic`
  // choose.
  if (isFree && hasRoomPurview(room, me.uid, "admin")) return joinMic(room, me, boss ? room.list.length - 1 : -1);
  return joinQueue(room, me, boss);
});

const toRow = ({ uid, since }: Room["queue"][number]) => {
  const { icon = "", name = "", birthday = "", sex = 0, vip = 0, title = 0 } = accounts.get(uid) ?? {};
  // Rounds down: 59 seconds give 0 and so "刚刚", 60 give "1分钟".
  const minutes = Math.floor((now() - since) / 60_000);
  const year = ageOf(birthday, now());
  return { uid, icon, name, year, sex, vip, title, dateline_diff: minutes ? `${minutes}分钟` : "刚刚" };
};

/** Ignores reports of voices from users without a seat, because the service does not relay these. */
api("agora/report", () => {});

api("room/defend", ({ me, form: { rid, uid } }) => {
  const room = rooms.findFor(me.uid, rid);
  const host = accounts.get(uid);
  if (!host) throw new Refusal("主持不在麦上");
  return { to: host.uid, name: host.name, defend: guardsFor(room, me.uid, host.uid) };
});
