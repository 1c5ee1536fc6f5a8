import type { OnAir } from "../../../wire/rewards";
import { appSockets } from "../../server/clientSockets";
import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { isUnlistedRoom, type Room } from "./Room";

const told = new Map<number, number>();
const quiet = 30 * 60_000;

/** Those who follow somebody hear where he can be heard. Who comes and goes is no news each time. */
export function tellFans(room: Room, { uid, name, sex }: Account, type: OnAir["type"]) {
  if (isUnlistedRoom(room) || room.password || now() - (told.get(uid) ?? Number.NEGATIVE_INFINITY) < quiet) return;
  told.set(uid, now());
  for (const reader of appSockets.uids) {
    if (accountRelations.isFollowing(reader, uid) && !room.visitors.has(reader)) {
      appSockets.push(reader, "follow.onMic", { type, name, sex, rid: room.config.rid });
    }
  }
}
