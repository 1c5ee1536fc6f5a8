import type { OnAir } from "../../../wire/rewards";
import { appWires } from "../../server/wires";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { relations } from "../../world/relations";
import { isHidden, type Room } from "./Room";

const told = new Map<number, number>();
const quiet = 30 * 60_000;

/** Those who follow somebody hear where he can be heard. Who comes and goes is no news each time. */
export function tellFans(room: Room, { uid, name, sex }: Account, type: OnAir["type"]) {
  if (isHidden(room) || room.password || now() - (told.get(uid) ?? Number.NEGATIVE_INFINITY) < quiet) return;
  told.set(uid, now());
  for (const reader of appWires.uids) {
    if (relations.isFollowing(reader, uid) && !room.visitors.has(reader)) {
      appWires.push(reader, "follow.onMic", { type, name, sex, rid: room.config.rid });
    }
  }
}
