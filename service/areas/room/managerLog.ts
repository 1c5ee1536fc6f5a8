import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { DiskTable, nextId } from "../../world/kept";
import { hasSeparateHostSeat, type Room } from "./Room";

/** A user by his uid, or plain text. */
type Piece = string | number;

const acts = new DiskTable<{ at: number; pieces: Piece[] }>("managerActs");

/** Logs what a manager did: `logManagerAction(room, by, "把", uid, "踢出了房间")`. */
export function logManagerAction(room: Room, by: Account, ...pieces: Piece[]) {
  if (room.owner.simulated) return; // a simulated owner reads no log
  acts.put({ at: now(), pieces: [by.uid, ...pieces] }, room.config.rid, nextId("managerAct"));
}

export const managerLogOf = (rid: number) => acts.before(rid);

/** The seat's name as clients show it. Games count from 1, elsewhere the first seat is the host's. */
export function seatName(room: Room, position: number) {
  const number = room.play?.seats || hasSeparateHostSeat(room) ? position + 1 : position;
  return number ? `${number}号麦` : "房主位";
}
