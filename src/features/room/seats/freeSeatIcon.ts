import type { ChatRoomData } from "../session/ChatRoomData";
import type { SeatFields } from "../session/records";

/** The icon of a free seat, which tells how to take it. Rooms with a queue and private rooms show no locks. */
export function freeSeatIcon({ config, positions }: ChatRoomData, { position, lock }: SeatFields) {
  if (config?.mode === "lock") {
    if (config.paier && position === positions.length - 1) return "boss.svg";
    return config.reception && position === 0 ? "first_normal.svg" : "wait.svg";
  }
  return lock && config?.property !== "private" ? "empty_close.svg" : "empty_join.svg";
}
