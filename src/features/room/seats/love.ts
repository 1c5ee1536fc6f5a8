import { isGoddessSeat } from "../../../../wire/room";
import { Session } from "../../../base/session/Session";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { SeatFields } from "../session/records";

/** The level of a seat's crown, or 0. Only the goddess and the god with the most gifts have one, unless two are equal. */
export function crownLevelOf({ config, positions }: ChatRoomData, { uid, position, package: gifts }: SeatFields): 0 | 1 | 2 | 3 {
  if (config?.types !== "cp-love" || position <= 0 || uid <= 0 || gifts <= 0) return 0;
  const rivals = positions.slice(1).filter((other) => other.position !== position);
  if (rivals.some((other) => isGoddessSeat(other.position) === isGoddessSeat(position) && other.package >= gifts)) return 0;
  return gifts < 2100 ? 1 : gifts < 52_000 ? 2 : 3;
}

/** A mark over a seat while couples choose. */
export interface LoveMark {
  /** A number: the seat that the guest on this seat has chosen. */
  shows: "chosen" | "unchosen" | "secret" | "dimmed" | number;
  /** The effect of a tap. Undefined: the tap passes through to the seat behind the mark. "nothing": no effect. */
  tap?: "choose" | "cancel" | "reveal" | "nothing";
}

export function loveMark(
  { config, positions }: ChatRoomData,
  { uid, position, cpTarget, cpDisplay }: SeatFields,
): LoveMark | undefined {
  const isMine = (seat: SeatFields | undefined) => seat !== undefined && seat.uid > 0 && seat.uid === Session.uid;
  if (config?.cpLoveState === "switch") {
    const mine = positions.slice(1).find(isMine);
    if (!mine) return { shows: cpTarget > 0 ? "chosen" : "unchosen", tap: "nothing" };
    if (uid === mine.uid) return undefined;
    return { shows: mine.cpTarget === position ? "chosen" : "dimmed", tap: mine.cpTarget > 0 ? "cancel" : "choose" };
  }
  if (config?.cpLoveState !== "result") return undefined;
  if (cpDisplay) return { shows: cpTarget > 0 ? cpTarget : "unchosen" };
  return isMine(positions[0]) ? { shows: "secret", tap: "reveal" } : { shows: "secret" };
}
