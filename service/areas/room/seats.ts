import { guardRequiredError, isGoddessSeat, type Seat, seatedNoticeText } from "../../../wire/room";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { quoteUserText } from "../../world/quoteUserText";
import { Refusal } from "../../world/Refusal";
import { avatarFrameOf } from "../bag/bags";
import { changeRoom, requirePurview } from "./changeRoom";
import { sayRuleInRoom, takeVisitAnnouncement } from "./chat";
import { gameIdOf } from "./gameIds";
import { forgetLostSeats, mayReclaimSeat } from "./lostSeats";
import { logManagerAction, seatName } from "./managerLog";
import {
  emptySeat,
  findFreeSeat,
  freeSeats,
  hasRoomPurview,
  hasSeparateHostSeat,
  isSeatLocked,
  isVisitorVisible,
  mustSit,
  type Room,
  seatedCount,
  seatOf,
  type Visitor,
} from "./Room";
import { guardsFor, guardsIn } from "./roomGuards";
import { tellFans } from "./tellFans";

const notHis = "只有接待管理员才能上接待位";

/** Takes the user off his seat and out of the queue. The seat stays locked if it was. */
function clearSeat(room: Room, uid: number) {
  room.queue = room.queue.filter((waiting) => waiting.uid !== uid);
  const seat = seatOf(room, uid);
  if (!seat) return false;
  // removes choices of this user, or else they would count for the next one on his seat
  for (const other of room.list) if (other.cp_target === seat.position && !other.cp_display) other.cp_target = 0;
  Object.assign(seat, emptySeat(seat.position), { lock: seat.lock });
  return true;
}

/** Takes the user off his seat, and tells the room's game. */
export function vacateSeat(room: Room, uid: number) {
  if (clearSeat(room, uid)) room.play?.left?.(uid);
}

/** Adds the host's seat as the first of nine, or removes it. All others keep their seats. */
export function updateHostSeat({ config, list, play }: Room) {
  if (play?.seats) return;
  if (config.nine && list.length === 8) list.unshift(emptySeat(0));
  if (!config.nine && list.length === 9) list.shift();
  for (const [position, seat] of list.entries()) seat.position = position;
}

function seatUser(room: Room, seat: Seat, who: Account) {
  const { uid, name, icon } = who;
  const { game_id: gameId, game_zone: gameZone } = gameIdOf(uid, room.config.type);
  clearSeat(room, uid);
  // after a lost connection, users may reclaim their seat: ends such claims to this seat, and this user's own
  forgetLostSeats((lost) => lost.uid === uid || (lost.room === room && lost.position === seat.position));
  const isSilent = room.silenced.has(uid) && !hasRoomPurview(room, uid, "superadmin"); // managers could unmute themselves
  Object.assign(seat, { uid, name, icon, gameId, gameZone, forbidden: isSilent ? 1 : 0, frame: avatarFrameOf(who) });
  if (room.call && seatedCount(room) >= room.call.until) room.call = undefined;
}

/** Shows a changed name, picture or frame on the user's seat at once. */
export function refreshSeatLook(room: Room, who: Account) {
  const seat = seatOf(room, who.uid);
  const { name, icon } = who;
  if (seat) changeRoom(room, () => void Object.assign(seat, { name, icon, frame: avatarFrameOf(who) }));
}

/** A free seat that suits the user: for the owner the host's, and in dating rooms one for his or her sex. */
function anySeat(room: Room, { uid, sex }: Account) {
  const first = room.list[0];
  if (uid === room.owner.uid && !hasSeparateHostSeat(room) && first?.uid === 0) return first;
  const free = freeSeats(room);
  const isOwn = ({ position }: Seat) => room.config.types === "cp-love" && isGoddessSeat(position) === (sex === 2);
  return (sex && free.find(isOwn)) || free[0];
}

/** The seat that a user gets. A negative position takes any free one. */
function findSeat(room: Room, who: Account, position: number): Seat {
  const seat = position < 0 ? anySeat(room, who) : room.list[position];
  if (!seat) throw new Refusal(position < 0 ? "没有空余的麦位" : "麦位不存在");
  if (isSeatLocked(room, seat)) throw new Refusal("此麦已被管理员封闭，请换一个");
  if (seat.uid) throw new Refusal("此麦位上已经有人了");
  const isReception = position === 0 && room.config.reception === 1;
  if (isReception && !hasRoomPurview(room, who.uid, "superadmin")) throw new Refusal(notHis);
  return seat;
}

/** Refuses a user who may not sit down by himself. */
function checkOwnWish(room: Room, { uid }: Account, position: number) {
  if (!room.visitors.has(uid)) throw new Refusal("你不在房间内");
  if (seatOf(room, uid)) throw new Refusal("你已经在麦上，不能再次上麦");
  if (hasRoomPurview(room, uid, "admin") || mayReclaimSeat(room, uid, position)) return;
  if (room.config.mode === "lock" && room.config.property !== "private") throw new Refusal("请先排队，等待管理员抱你上麦");
  if (room.config.types === "radio-defend") checkGuard(room, uid, position);
}

/** Seats a user, who asked for it himself or is seated by a manager. */
export function joinMic(room: Room, by: Account, position: number, who = by) {
  if (who === by) checkOwnWish(room, who, position);
  else {
    requirePurview(room, by, "admin"); // checked first, so that only managers learn who is in the room
    if (!isVisitorVisible(room, who.uid)) throw new Refusal("对方不在房间内");
  }
  const seat = findSeat(room, who, room.play?.seatFor?.(who.uid, position) ?? position);
  changeRoom(room, () => {
    seatUser(room, seat, who);
    return who === by ? undefined : { op: "toast", uid: who.uid, message: seatedNoticeText };
  });
  if (seat.position === 0 && room.config.reception === 1 && who !== room.owner) tellFans(room, who, "reception");
  if (who !== by) logManagerAction(room, by, "把", who.uid, `抱上${seatName(room, seat.position)}`);
}

/** Puts a player who had left the room back on his seat in the running game. Ignores queue and lock. */
export function returnToSeat(room: Room, who: Account, position: number) {
  const seat = room.list[position];
  if (seat && !seat.uid) changeRoom(room, () => void seatUser(room, seat, who));
}

/** Seats real users who only watched the game that has ended. Simulated people make room for them. */
export function seatAudience(room: Room) {
  const isStanding = ({ who: { uid, simulated } }: Visitor) => !simulated && mustSit(room, uid) && !seatOf(room, uid);
  // a seat would reveal hidden users
  const standing = [...room.visitors.values()].filter((one) => isStanding(one) && isVisitorVisible(room, one.who.uid));
  // connected users first
  for (const { who } of standing.sort((one, other) => Number(!one.tell) - Number(!other.tell))) {
    const bot = findFreeSeat(room) ? undefined : room.list.findLast(({ uid }) => room.visitors.get(uid)?.who.simulated);
    if (bot) vacateSeat(room, bot.uid);
    const seat = anySeat(room, who);
    if (seat) seatUser(room, seat, who);
  }
}

/** Refuses a seat beside the host to users without the guard's rank for it: 1 gold, 2 silver, from 3 on brass. */
function checkGuard(room: Room, uid: number, position: number) {
  if (position === 0) throw new Refusal(notHis);
  const type = Math.min(Math.max(position, 1), 3);
  const host = room.visitors.get(room.list[0]?.uid ?? 0)?.who ?? room.owner;
  if (guardsIn(room).some((guard) => guard.uid === uid && guard.to === host.uid && guard.level <= type)) return;
  throw new Refusal(guardRequiredError, { type, to: host.uid, name: host.name, defend: guardsFor(room, uid, host.uid) });
}

/** Takes a user off his seat. He is only told if a manager did it. */
export function leavelMic(room: Room, by: Account, uid = by.uid) {
  const isSelf = uid === by.uid;
  if (!isSelf) requirePurview(room, by, "superadmin");
  if (!seatOf(room, uid)) throw new Refusal("对方不在麦上");
  changeRoom(room, () => {
    vacateSeat(room, uid);
    return isSelf ? undefined : { op: "leavelMic", uid };
  });
  if (!isSelf) logManagerAction(room, by, "让", uid, "下麦旁听");
  const who = room.visitors.get(uid)?.who;
  if (who && mustSit(room, uid) && takeVisitAnnouncement(room, uid))
    sayRuleInRoom(room, `${quoteUserText(who.name)}下麦后离开了房间：个人房里没有旁听席`);
}

export function joinQueue(room: Room, { uid }: Account, boss = false) {
  if (!room.visitors.has(uid)) throw new Refusal("你不在房间内");
  if (seatOf(room, uid)) throw new Refusal("你已经在麦上，不能再次上麦");
  if (room.queue.some((waiting) => waiting.uid === uid && waiting.boss === boss)) throw new Refusal("你已经在排队中");
  const others = room.queue.filter((waiting) => waiting.uid !== uid);
  changeRoom(room, () => void (room.queue = [...others, { uid, boss, since: now() }]));
}

/** Lets all sit down by themselves. Empties the queue, which nobody looks at any more. */
export function endQueue(room: Room) {
  room.config.mode = "auto";
  room.queue = [];
}

export function leaveQueue(room: Room, { uid }: Account) {
  if (!room.queue.some((waiting) => waiting.uid === uid)) return; // not in the queue: spares all clients an update
  changeRoom(room, () => void (room.queue = room.queue.filter((waiting) => waiting.uid !== uid)));
}
