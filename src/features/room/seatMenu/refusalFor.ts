import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { SeatFields } from "../session/records";
import { R } from "./R";

/** Whether managers give the seats, so that others have to queue. */
export const hasQueue = ({ config }: ChatRoomData) => config?.mode === "lock" && config.property !== "private";

/** Why a user without rights in the room cannot take a free seat. The service checks it, too. */
export function refusalFor(room: ChatRoomData, { position, lock }: SeatFields): string | undefined {
  const { purview, isMic, config, bossPosition } = room;
  const isReserved = position === 0 && config?.reception;
  if (isMic && !(isReserved && purview === "admin")) return R.string("room_in_mic_limit");
  if (isReserved) return R.string("room_limit_in_reception");
  if (purview === "admin" || config?.types === "radio-defend") return undefined;
  if (!hasQueue(room)) return lock && config?.property !== "private" ? R.string("room_the_mic_was_closed") : undefined;
  const isGuest = config?.types === "order" && Session.role !== "GOD";
  return isGuest && position !== bossPosition ? R.string("room_just_boss_chair_in_order") : undefined;
}
