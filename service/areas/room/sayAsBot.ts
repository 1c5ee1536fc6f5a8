import type { Account } from "../../world/accounts";
import { badgesOf } from "./badgesOf";
import { sayInRoom } from "./chat";
import { type Room, seatOf } from "./Room";

/** Sends a chat message of a simulated user, with the badges that those of real users have. */
export const sayAsBot = (room: Room, who: Account, words: string) =>
  sayInRoom(room, words, { vip: who.vip, ...badgesOf(room, who), position: seatOf(room, who.uid)?.position ?? -1 }, who);
