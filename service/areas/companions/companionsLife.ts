import { registerCommand } from "../../server/control";
import { type Account, accounts, isReal } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { tryTransaction } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { isBotFreeFor } from "../room/company";
import { hasSpareSeat } from "../room/courtesy";
import { roomsOfType } from "../room/lists";
import { freeSeats, type Room, seatOf } from "../room/Room";
import { rooms } from "../room/rooms";
import { reactAsBot } from "../room/roomsLife";
import { joinMic, joinQueue } from "../room/seats";
import { enterRoom, leaveRoom } from "../room/visits";
import { dispatchIn, inviteesOf, sendDispatch } from "./dispatch";
import { servicesFor, skillCategories } from "./services";

declare module "../../server/control" {
  interface Commands {
    /** Seats a user as the boss of an order room, whose host looks for a companion. Returns the dispatch's id. */
    dispatch(args: { boss: number; rid: number }): number;
  }
}

const luck = seededRandom("companions");
const maxCandidates = 4;

/** Simulated companions who came for a dispatch, by room. */
const candidates = new Map<Room, Account[]>();

function come(room: Room, who: Account, boss: number) {
  room.admitted.add(who.uid);
  enterRoom(room, who);
  reactAsBot(room, "接单", who);
  const isHeard = room.owner.simulated && isReal(boss) && freeSeats(room).length > 1;
  if (isHeard) joinMic(room, room.owner, -1, who);
  else if (room.config.mode === "lock") joinQueue(room, who);
  else if (hasSpareSeat(room)) joinMic(room, who, -1);
}

/** Lets companions who were not chosen leave when the dispatch is over. */
function goHome(room: Room, came: Account[]) {
  for (const { uid } of came) if (rooms.of(uid) === room && !seatOf(room, uid)) tryTransaction(() => leaveRoom(uid));
  candidates.delete(room);
}

scheduleBots(2000, () => {
  for (const [room, came] of candidates) if (!dispatchIn(room)) goHome(room, came);
  for (const room of rooms.all.values()) {
    const dispatch = dispatchIn(room);
    const came = candidates.get(room) ?? [];
    if (!dispatch || came.length >= maxCandidates || luck.next() < 0.4) continue;
    const free = inviteesOf(dispatch).filter((who) => isBotFreeFor(room, who));
    if (!free.length) continue;
    const who = luck.pickFrom(free);
    candidates.set(room, [...came, who]);
    tryTransaction(() => come(room, who, dispatch.boss));
  }
});

/** Seats a boss and lets the host dispatch an order for him. */
function order(room: Room, boss: Account) {
  for (const [who, position] of [[room.owner, 0] as const, [boss, room.list.length - 1] as const]) {
    if (!room.visitors.has(who.uid)) enterRoom(room, who);
    if (!seatOf(room, who.uid)) joinMic(room, room.owner, position, who);
  }
  const running = dispatchIn(room); // a boss who comes back to his seat keeps his order
  if (running) return running.id;
  const service = luck.pickFrom(skillCategories.flatMap(({ data }) => data.flatMap(({ cid }) => servicesFor(cid)))).cid;
  return sendDispatch(room, room.owner, {
    boss: boss.uid,
    service,
    push: [service],
    sex: 0,
    description: "要声音好听的，现在就能开始",
  });
}

registerCommand("dispatch", ({ boss, rid }) => order(rooms.find(rid), accounts.find(boss)));

/** Lets simulated visitors become customers of order rooms. One room stays free for a real customer. */
scheduleBots(300_000, () => {
  const isFree = (room: Room) => room.owner.simulated && !room.list.at(-1)?.uid && !dispatchIn(room);
  const [, ...free] = roomsOfType("order").filter(isFree);
  for (const room of free) {
    const guests = [...room.visitors.values()].filter(({ who }) => who.simulated && !seatOf(room, who.uid));
    if (guests.length) tryTransaction(() => order(room, luck.pickFrom(guests).who));
  }
});
