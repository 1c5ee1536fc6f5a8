import type { Seat, SeatOperation } from "../../../wire/room";
import { type Account, accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { startRoomGame } from "./activeGames";
import { ban, isBanned, unban } from "./bans";
import { changeRoom, type RoomEdit, requirePurview } from "./changeRoom";
import { sayRuleInRoom } from "./chat";
import { countdownEnd } from "./countdownEnd";
import { forgetLostSeats } from "./lostSeats";
import { logManagerAction, seatName } from "./managerLog";
import { hasRoomPurview, type Room } from "./Room";
import { rooms } from "./rooms";
import { vacateSeat } from "./seats";
import { leaveRoom } from "./visits";

/** Each operation's text in the managers' log, with the seat's name at %, and what it changes. */
const operations: Record<SeatOperation, [text: `${string}%${string}`, edit: (minutes: number) => Partial<Seat>]> = {
  lockMic: ["封闭了%", () => ({ lock: 1 })],
  unlockMic: ["解封了%", () => ({ lock: 0 })],
  forbiddenMic: ["把%禁麦了", () => ({ forbidden: 1 })],
  unforbiddenMic: ["解除了%的禁麦", () => ({ forbidden: 0 })],
  "package-clear": ["把%的打赏统计清零了", () => ({ package: 0 })],
  timer: ["给%设了计时", (minutes) => ({ counter: countdownEnd(minutes) })],
};

interface Order {
  op: SeatOperation;
  position: number;
  minutes?: number;
}

/** Changes a seat, taken or not. Locking it also removes its user. */
export function opMic(room: Room, by: Account, { op, position, minutes = 0 }: Order) {
  const seat = room.list[position];
  if (!seat) throw new Refusal("不支持的操作");
  const [text, edits] = operations[op];
  const { uid, forbidden } = seat;
  const isManager = hasRoomPurview(room, by.uid, "superadmin"); // the host of a game can mute only the seat, not its user
  const edit: RoomEdit = () => {
    if (op === "lockMic") vacateSeat(room, uid);
    if (op === "forbiddenMic" && uid && isManager) room.silenced.add(uid);
    if (op === "unforbiddenMic" && isManager) room.silenced.delete(uid);
    Object.assign(seat, edits(minutes));
    if (op === "lockMic" || op === "forbiddenMic") return { op, uid };
    const isReleased = op === "unforbiddenMic" && uid !== by.uid && forbidden; // the microphone stays off until its user switches it on
    return isReleased ? { op: "toast", uid, message: "你的禁麦已解除，开麦后大家才能听到你" } : undefined;
  };
  const isGames = /^(un)?forbiddenMic$/.test(op) && room.play?.mayForbid?.(by.uid);
  changeRoom(room, edit, by, isGames ? "normal" : op === "timer" ? "admin" : "superadmin");
  const [before = "", after = ""] = text.split("%");
  const place = before + seatName(room, position);
  if (!uid || !after) logManagerAction(room, by, place + after);
  else logManagerAction(room, by, after.startsWith("的") ? place : `${place}的`, uid, after);
  if (op === "lockMic" && room.config.property === "private")
    sayRuleInRoom(room, `${seatName(room, position)}已封闭，但个人房不锁麦，大家仍然可以上麦`);
}

/** For how long a user may be banned, in seconds, with the text for the log. */
const terms = new Map([
  [600, "10分钟"],
  [3600, "1小时"],
  [86_400, "1天"],
  [604_800, "一周"],
  [2_592_000, "一个月"],
]);

/** Removes a user and bans him for a while. Also closes his connection, in case his client stays. */
export function kickout(room: Room, by: Account, uid: number, seconds: number) {
  const term = terms.get(seconds);
  requirePurview(room, by, "superadmin");
  if (uid === room.owner.uid) throw new Refusal("不能把房主踢出房间");
  if (uid === by.uid) throw new Refusal("不能把自己踢出房间");
  if ((accounts.get(uid)?.title ?? 0) >= 4) throw new Refusal("国王和皇帝不能被踢出房间");
  if (!accounts.get(uid) || !term) throw new Refusal("不支持的操作");
  const visitor = room.visitors.get(uid);
  const edit: RoomEdit = () => {
    ban(room.config.rid, uid, seconds);
    room.admitted.delete(uid);
    forgetLostSeats((lost) => lost.uid === uid && lost.room === room);
    return { op: "kickout", uid };
  };
  changeRoom(room, edit);
  if (rooms.of(uid) === room) leaveRoom(uid);
  visitor?.hangUp?.();
  logManagerAction(room, by, "把", uid, `踢出房间${term}`);
}

export function liftBan(room: Room, by: Account, uid: number) {
  requirePurview(room, by, "admin");
  if (!isBanned(room.config.rid, uid)) throw new Refusal("该用户没有被封禁");
  unban(room.config.rid, uid);
  logManagerAction(room, by, "解除了", uid, "的封禁");
}

export function setManager(room: Room, by: Account, uid: number, rank?: "admin" | "superadmin") {
  if (uid === room.owner.uid) throw new Refusal("不能修改房主的权限");
  if (!accounts.get(uid)) throw new Refusal("用户不存在");
  const edit: RoomEdit = () => {
    if (rank) room.managers.set(uid, rank);
    else room.managers.delete(uid);
  };
  changeRoom(room, edit, by, "createor");
  if (!rank) logManagerAction(room, by, "取消了", uid, "的管理");
  else logManagerAction(room, by, "把", uid, rank === "admin" ? "设为普通管理" : "设为接待管理");
}

export function setClosed(room: Room, by: Account, closed: boolean) {
  if (room.closed === "house") throw new Refusal("你的聊天室已经被关闭，请联系在线客服解决");
  if (closed) shutRoom(room, "owner", by);
  else changeRoom(room, () => void (room.closed = false), by, "superadmin");
  logManagerAction(room, by, closed ? "关闭了房间" : "打开了房间");
}

/** Closes a room and removes its visitors. "house" is the service's operator, who may close any room. */
export function shutRoom(room: Room, closed: "owner" | "house", by?: Account) {
  const edit: RoomEdit = () => {
    room.closed = closed;
    return { op: "close" };
  };
  changeRoom(room, edit, by, "superadmin");
  for (const uid of [...room.visitors.keys()]) leaveRoom(uid);
  startRoomGame(room, room.game);
}
