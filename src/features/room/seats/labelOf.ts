import type { ChatRoomData } from "../session/ChatRoomData";
import type { Seat } from "../session/records";
import { isGoddessSeat } from "./love";
import { R } from "./R";

/** The words under a seat: who sits there, or whom it waits for. */
export function labelOf({ config, positions }: ChatRoomData, { uid, position, name }: Seat): string {
  const withPart = (part: string) => (uid ? `${part}: ${name}` : part);
  if (config?.reception && position === 0) return withPart(R.string("room_reception"));
  if (config?.paier && position === positions.length - 1) return withPart(R.string("room_boss"));
  if (uid > 0) return name;
  if (config?.types !== "CpLove") return R.string("room_seat", position);
  return R.string(isGoddessSeat(position) ? "room_goddess_seat" : "room_god_seat");
}
