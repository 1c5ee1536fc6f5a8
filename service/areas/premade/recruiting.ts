import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { changeRoom } from "../room/changeRoom";
import { freeSeats, hasRoomPurview, type MatchPreferences, type Room, seatedCount, seatOf } from "../room/Room";
import { endQueue } from "../room/seats";
import { roomFactProviders } from "../room/state";
import { roomEntryHooks } from "../room/visits";
import { matchCategoryOf } from "./teams";

/** The roles that may call for players. A "gameadmin" leads the game in the room. */
const callers = ["createor", "superadmin", "admin", "gameadmin"];

roomFactProviders.push((room) => ({ match_config: { match: matchCategoryOf(room) ? 1 : 0, roles: callers } }));

function checkCaller(room: Room, { uid }: Account) {
  const seat = seatOf(room, uid);
  const leadsGame = room.play && (seat?.position === 0 || room.play.mayForbid?.(uid));
  if (!seat || !(leadsGame || hasRoomPurview(room, uid, "admin"))) throw new Refusal("你没有权限进行此操作");
}

interface Wanted {
  /** How many players are wanted; 0: as many as there are free seats. */
  need: number;
  wish: MatchPreferences;
  /** Whether the room may turn off its queue for seats. */
  opensSeats: boolean;
}

export function startRecruiting(room: Room, me: Account, { need, wish, opensSeats }: Wanted) {
  checkCaller(room, me);
  const free = freeSeats(room).length;
  if (!free) throw new Refusal("房间已经坐满了");
  if (room.password) throw new Refusal("房间加了锁，别人进不来，请先解锁再征召");
  if (room.config.mode === "lock" && !opensSeats) throw new Refusal("征召需要先改为自由上麦", { error: "mode" });
  changeRoom(room, () => {
    endQueue(room);
    room.call = { wish, until: seatedCount(room) + (need > 0 ? Math.min(Math.ceil(need), free) : free) };
  });
}

export function stopRecruiting(room: Room, me: Account) {
  checkCaller(room, me);
  changeRoom(room, () => void (room.call = undefined));
}

/** How many more players can sit down in a room. During a call for players, at most as many as it asked for. */
export const freePlacesIn = (room: Room) =>
  Math.min(freeSeats(room).length, (room.call?.until ?? Number.POSITIVE_INFINITY) - seatedCount(room));

roomEntryHooks.push((room) => {
  if (room.visitors.size === 1) room.call = undefined; // the room was empty, so an earlier call for players is over
});
