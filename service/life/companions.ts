import type { Account } from "../world/accounts";
import { chance } from "../world/chance";
import { isBanned } from "../world/rooms/bans";
import { say } from "../world/rooms/chat";
import { dispatchIn, invited } from "../world/rooms/dispatch";
import { openSeat, type Room, seatOf } from "../world/rooms/Room";
import { rooms } from "../world/rooms/rooms";
import { joinMic, joinQueue } from "../world/rooms/seats";
import { enter, leave } from "../world/rooms/visits";
import { everyNow } from "./clock";

const luck = chance("companions");
const greetings = ["接单来啦，老板好", "看到派单就来了，可以先试音", "老板想先聊聊还是直接开始？", "我在，随时可以开始"];
const most = 4;

/** Who came for an order, by the room. */
const candidates = new Map<Room, Account[]>();

/** An order is worth leaving friends for, but not one's own room, or somebody real. */
function isFreeFor(room: Room, { uid, simulated }: Account) {
  const other = rooms.of(uid);
  const isElsewhere = other !== room && other?.owner.uid !== uid && other?.owner.simulated !== false;
  return simulated && isElsewhere && !isBanned(room.config.rid, uid);
}

function come(room: Room, who: Account) {
  room.admitted.add(who.uid);
  enter(room, who);
  say(room, luck.of(greetings), { vip: who.vip, vip_new: who.vip, title: who.title, defends: 0, position: -1 }, who);
  if (room.config.mode === "lock") joinQueue(room, who);
  else if (openSeat(room)) joinMic(room, who, -1);
}

/** Those who were not chosen go when the order is over. */
function goHome(room: Room, came: Account[]) {
  for (const { uid } of came) if (rooms.of(uid) === room && !seatOf(room, uid)) leave(uid);
  candidates.delete(room);
}

everyNow(2000, () => {
  for (const [room, came] of candidates) if (!dispatchIn(room)) goHome(room, came);
  for (const room of rooms.all.values()) {
    const dispatch = dispatchIn(room);
    const came = candidates.get(room) ?? [];
    if (!dispatch || came.length >= most || luck.next() < 0.4) continue;
    const free = invited(dispatch).filter((who) => isFreeFor(room, who));
    if (!free.length) continue;
    const who = luck.of(free);
    candidates.set(room, [...came, who]);
    come(room, who);
  }
});
