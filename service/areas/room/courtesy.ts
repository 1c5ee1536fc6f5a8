import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { findFreeSeat, freeSeats, isBossSeat, mustSit, type Room, seatOf, visibleVisitors } from "./Room";
import type { RoomTalk } from "./RoomTalk";
import { joinMic, leavelMic, leaveQueue } from "./seats";

/** How many seats simulated people leave free for new visitors. */
const spare = ({ list }: Room) => (list.length > 6 ? 2 : 1);
export const hasSpareSeat = (room: Room) => freeSeats(room).length > spare(room);

/** How long a host takes to notice a waiting user, in milliseconds. */
const glance = 8000;
/**
 * How long a simulated person waits in the queue unless he is ahead of all real users, in milliseconds. He leaves
 * after twice as long.
 */
const patience = 15 * 60_000;

/** Lets a simulated person stand up for another user, and say so. */
export function vacateBotSeat(room: Room, floor: RoomTalk, { name }: Account) {
  const seated = room.list.flatMap(({ uid }) => room.visitors.get(uid)?.who ?? []);
  const kind = seated.filter((who) => who.simulated && who !== room.owner);
  const one = kind.find((who) => !floor.isNeeded(who)) ?? kind[0];
  if (!one) return;
  leavelMic(room, one);
  floor.react("腾座", { facts: { 客: name }, maxOthers: 0, actor: one });
}

/** Lets a simulated host seat the next user of his queue. Simulated people behind a real user wait longer. */
function callUp(room: Room, floor: RoomTalk) {
  const whoIs = (uid: number) => room.visitors.get(uid)?.who;
  const first = room.queue.findIndex(({ uid }) => whoIs(uid)?.simulated === false);
  for (const [index, { uid, boss, since }] of room.queue.entries()) {
    const who = whoIs(uid);
    const waited = now() - since;
    if (who?.simulated && waited > 2 * patience) return leaveQueue(room, who);
    const isPassedOver = who?.simulated && ((index > first && waited < patience) || !hasSpareSeat(room));
    if (!who || isPassedOver || waited < glance) continue;
    const seat = boss ? room.list.find(({ uid, position }) => !uid && isBossSeat(room, position)) : findFreeSeat(room);
    if (!seat) return boss ? undefined : vacateBotSeat(room, floor, who);
    joinMic(room, room.owner, seat.position, who);
    return floor.react(boss ? "问单" : "抱麦", { facts: { 客: who.name }, maxOthers: 0, actor: room.owner });
  }
}

/** Gets real users a seat: from the queue, or because a simulated person stands up. */
export function seatWaitingUsers(room: Room, floor: RoomTalk) {
  if (room.config.mode === "lock") {
    if (room.owner.simulated && room.visitors.has(room.owner.uid)) callUp(room, floor);
  } else if (!findFreeSeat(room) && room.config.types !== "radio-defend") {
    const standing = visibleVisitors(room).find(({ who }) => !who.simulated && !seatOf(room, who.uid));
    if (standing && !mustSit(room, standing.who.uid)) vacateBotSeat(room, floor, standing.who);
  }
}
