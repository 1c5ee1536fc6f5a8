import { randomUUID } from "node:crypto";
import { reconnectGraceMs } from "../../../wire/room";
import { roomKinds } from "../../../wire/roomKinds";
import { isContractOnly } from "../../server/plain";
import { removeVoice } from "../../voice/voice";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { setWorldTimeout } from "../../world/clock";
import { afterCommit, onRollback, onWorldLoaded, persistentMap } from "../../world/kept";
import { presence } from "../../world/presence";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { entryAnimationOf } from "../bag/entryAnimationOf";
import { resumeGame } from "./activeGames";
import { badgesOf } from "./badgesOf";
import { isBanned } from "./bans";
import { changeRoom } from "./changeRoom";
import { sayInRoom, takeVisitAnnouncement } from "./chat";
import { noteRealUser } from "./company";
import { giverRanksIn } from "./giverRanksIn";
import { restoreRoom, saveRoom, storedRoomCopies } from "./kept";
import { noteLostSeat } from "./lostSeats";
import {
  displayedOnlineCount,
  findFreeSeat,
  hasRoomPurview,
  isCrowded,
  isVisitorVisible,
  mustSit,
  newVisitor,
  onlineBonusOf,
  type Room,
  type Visitor,
} from "./Room";
import { rooms } from "./rooms";
import { joinMic, vacateSeat } from "./seats";
import { stateFor } from "./state";
import { hideOnEntry } from "./stealth";
import { noteLeft } from "./suggestedRooms";
import { onlineNews, packForRoom, tellOnline } from "./tell";
import { tellFans } from "./tellFans";

/** The label for what users do in a room, by the room's `type`, or else by its `types`. */
const activities = new Map([
  ...Object.entries(roomKinds).map(([kind, { activity }]) => [kind, activity] as const),
  ["game", "游戏"],
  ["friends", "交友"],
  ["cp-love", "相亲"],
  ["radio-defend", "电台"],
]);

/** Functions that cancel the departure of users who have lost their connection, by uid. */
const farewells = new Map<number, () => void>();

/** The room that each real user is in. Stored, so that a restart costs him only his connection. */
const visits = persistentMap<number, number>("visits");

/** Called for each user who comes in. */
export const roomEntryHooks: ((room: Room, who: Account) => void)[] = [];

const guesses = rateLimit(10, 10 * 60_000, "密码错误次数过多，请稍后再试");

/** Refuses users who may not come in. */
export function checkMayEnterRoom(room: Room, who: Account, password = "") {
  const { uid } = who;
  if (isClosed(who)) throw new Refusal("你暂时无法进入聊天室");
  const comesBack = room.closed === "owner" && room.owner.simulated && !who.simulated;
  if (room.closed && !comesBack) throw new Refusal("本房间已被关闭");
  if (isBanned(room.config.rid, uid)) throw new Refusal("你已被踢出房间，请稍后再来");
  if (mustSit(room, uid) && !room.visitors.has(uid)) {
    room.play?.seatFor?.(uid, -1); // refuses users who could not sit down
    if (!findFreeSeat(room)) throw new Refusal("房间已经坐满了");
  }
  if (room.password && !hasRoomPurview(room, uid, "admin") && !room.admitted.has(uid)) checkPassword(room, uid, password);
  if (comesBack) reopen(room);
}

/** Opens a simulated host's closed room again, because a real user wants to enter it. */
function reopen(room: Room) {
  changeRoom(room, () => void (room.closed = false));
  noteRealUser(room);
}

/** Checks the password. A user who has known it once may come again without it. */
function checkPassword(room: Room, uid: number, password: string) {
  if (!password) throw new Refusal("请输入房间密码", { error: "password.require" });
  const guesser = `${uid} ${room.config.rid}`;
  guesses.check(guesser);
  if (password !== room.password) {
    guesses.count(guesser);
    throw new Refusal("密码错误", { error: "password.error", reason: "密码错误" });
  }
  room.admitted.add(uid);
  saveRoom(room);
}

/** Lets a user in, or back in over a new connection. He leaves any other room, as he can only be in one. */
export function enterRoom(room: Room, who: Account, tell?: Visitor["tell"], hangUp?: Visitor["hangUp"]): Visitor {
  checkMayEnterRoom(room, who);
  const elsewhere = rooms.of(who.uid);
  if (elsewhere && elsewhere !== room) leaveRoom(who.uid);
  restoreVisitOnError(room, who.uid);
  stopWaitingFor(who.uid);
  const known = room.visitors.get(who.uid);
  const visitor = known ?? newVisitor(who);
  const hasJustCome = !known;
  Object.assign(visitor, { tell, hangUp });
  if (hasJustCome) hideOnEntry(room, who);
  stand(room, visitor);
  if (hasJustCome) {
    if (mustSit(room, who.uid)) joinMic(room, who, -1);
    for (const greet of roomEntryHooks) greet(room, who);
  }
  if (!isContractOnly) tellState(room, visitor);
  const isShown = isVisitorVisible(room, who.uid);
  if (isShown) tellOnline(room);
  else tell?.(packForRoom(onlineNews(room)));
  if (hasJustCome) {
    if (!room.hidden.has(who.uid)) announce(room, who);
    if (who === room.owner && isShown) tellFans(room, who, room.config.types.startsWith("radio") ? "radio" : "owner");
  }
  return visitor;
}

/** Restores the user's visit and connection if an error undoes the present transaction. */
function restoreVisitOnError(room: Room, uid: number) {
  const visitor = room.visitors.get(uid);
  const connection = { tell: visitor?.tell, hangUp: visitor?.hangUp };
  const whereabouts = presence.roomOf(uid);
  const wasLost = farewells.has(uid);
  onRollback(() => {
    if (visitor) room.visitors.set(uid, Object.assign(visitor, connection));
    else room.visitors.delete(uid);
    if (whereabouts) presence.enter(uid, whereabouts);
    else presence.leave(uid);
    if (wasLost) waitFor(uid);
  });
}

/** Sends a visitor the whole state, with what he has missed of the game. */
function tellState(room: Room, { who: { uid }, tell }: Visitor) {
  const told = room.play?.phaseMessage?.(uid, true);
  tell?.(packForRoom({ name: "room.refersh", data: { ...stateFor(room, uid), ...(told && { _options: told }) } }));
}

function stand(room: Room, visitor: Visitor) {
  const { who } = visitor;
  const { rid, icon, type, types } = room.config;
  room.visitors.set(who.uid, visitor);
  presence.enter(who.uid, { rid, icon, prefix: activities.get(type || types) ?? roomKinds.auto.activity });
  if (!who.simulated) visits.set(who.uid, rid);
}

/** Welcomes a visitor in the chat. In a crowd only those with a title, a guard's rank or a mount. */
function announce(room: Room, who: Account) {
  const { uid, name } = who;
  const badges = badgesOf(room, who);
  const mounts = entryAnimationOf(uid);
  if (isCrowded(room) && !badges.title && !badges.defends && !mounts) return;
  if (!takeVisitAnnouncement(room, uid)) return;
  const facts = { ...badges, mounts, hotNum: onlineBonusOf(who), ...giverRanksIn(room, uid) };
  sayInRoom(room, `欢迎 ${name}`, {
    type: "notify",
    _uuid: randomUUID(),
    uid,
    name,
    ...facts,
    online: displayedOnlineCount(room),
  });
}

/** Notes a lost connection. The visitor stays in the room for a while, so that he can reconnect. */
export function noteLostConnection(uid: number, tell: Visitor["tell"]) {
  const visitor = rooms.of(uid)?.visitors.get(uid);
  if (!visitor || visitor.tell !== tell) return;
  visitor.tell = undefined;
  waitFor(uid);
}

function waitFor(uid: number) {
  stopWaitingFor(uid);
  const callOff = setWorldTimeout(reconnectGraceMs, () => {
    noteLostSeat(uid);
    leaveRoom(uid);
  });
  farewells.set(uid, callOff);
}

function stopWaitingFor(uid: number) {
  farewells.get(uid)?.();
  farewells.delete(uid);
}

/** Keeps a logged-out user's place in the room for a while, but ends his old phone's access to the voice channel. */
accounts.onLoginEnded(({ uid }) => {
  const room = rooms.of(uid);
  const visitor = room?.visitors.get(uid);
  if (!visitor) return;
  room?.visitors.set(uid, newVisitor(visitor.who));
  waitFor(uid);
});

/** Removes a user from his room, with his seat and his place in the queue. */
export function leaveRoom(uid: number) {
  const room = rooms.of(uid);
  if (room) restoreVisitOnError(room, uid);
  stopWaitingFor(uid);
  if (!room) return;
  const wasSeen = isVisitorVisible(room, uid);
  if (!room.visitors.get(uid)?.who.simulated) noteLeft(uid, room);
  room.visitors.delete(uid);
  afterCommit(() => removeVoice(`${room.config.rid}`, uid));
  presence.leave(uid);
  visits.delete(uid);
  const held = room.list.some((seat) => seat.uid === uid) || room.queue.some((waiting) => waiting.uid === uid);
  if (held) changeRoom(room, () => void vacateSeat(room, uid));
  if (wasSeen) tellOnline(room);
}

/** Restores the rooms after a restart. Real visitors stay in them for a while, so that they can reconnect. */
onWorldLoaded(() => {
  for (const copy of storedRoomCopies()) {
    const owner = accounts.get(copy.owner);
    if (owner) restoreRoom(rooms.all.get(copy.config.rid) ?? rooms.create(owner, { rid: copy.config.rid }), copy);
  }
  for (const [uid, rid] of [...visits]) {
    const who = accounts.get(uid);
    const room = rooms.all.get(rid);
    if (!who || !room) visits.delete(uid);
    else {
      stand(room, newVisitor(who));
      waitFor(uid);
    }
  }
  for (const room of rooms.all.values()) {
    changeRoom(room, () => {
      for (const { uid } of [...room.list, ...room.queue]) if (uid && !room.visitors.has(uid)) vacateSeat(room, uid);
    });
    resumeGame(room);
  }
});
