import type { Account } from "../../world/accounts";
import { badgesOf } from "./badgesOf";
import { sayInRoom } from "./chat";
import { type Room, seatOf } from "./Room";

/** Somebody simulated writes a line, with the signs that a phone would send along. */
export const sayAsBot = (room: Room, who: Account, words: string) =>
  sayInRoom(room, words, { vip: who.vip, ...badgesOf(room, who), position: seatOf(room, who.uid)?.position ?? -1 }, who);
