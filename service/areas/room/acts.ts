import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { DiskTable, nextId } from "../../world/kept";
import { hostIsApart, type Room } from "./Room";

/** A person by his number, or words. */
type Piece = string | number;

const acts = new DiskTable<{ at: number; pieces: Piece[] }>("managerActs");

/** Writes down what a manager did: `noteAct(room, by, "把", uid, "踢出了房间")`. */
export function noteAct(room: Room, by: Account, ...pieces: Piece[]) {
  if (room.owner.simulated) return; // who plays by himself reads no log
  acts.put({ at: now(), pieces: [by.uid, ...pieces] }, room.config.rid, nextId("managerAct"));
}

export const actsOf = (rid: number) => acts.before(rid);

/** As it is drawn: players have numbers from 1 on, and elsewhere the first seat is the host's. */
export function seatName(room: Room, position: number) {
  const number = room.play?.seats || hostIsApart(room) ? position + 1 : position;
  return number ? `${number}号麦` : "主持位";
}
