import type { OnAirNotice } from "../../../wire/rewards";
import { appSockets } from "../../server/clientSockets";
import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { isUnlistedRoom, type Room } from "./Room";

const told = new Map<number, number>();
const quiet = 30 * 60_000;

/** Tells a user's followers where they can hear him, but not again within half an hour. */
export function tellFans(room: Room, { uid, name, sex }: Account, type: OnAirNotice["type"]) {
  if (isUnlistedRoom(room) || room.password || now() - (told.get(uid) ?? Number.NEGATIVE_INFINITY) < quiet) return;
  told.set(uid, now());
  for (const reader of appSockets.uids) {
    if (accountRelations.isFollowing(reader, uid) && !room.visitors.has(reader)) {
      appSockets.push(reader, "follow.onMic", { type, name, sex, rid: room.config.rid });
    }
  }
}
