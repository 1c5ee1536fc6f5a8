import { Session } from "../../../../base/session/Session";
import type { RoomPosition } from "../../session/records";
import type { JubenGame } from "./JubenGame";
import { R } from "./R";
import { isPlayStep } from "./records";

/** "left": the player has gone during the game. */
export type JubenSeatBadge = "done" | "owner" | "left";

/** How a seat looks above the page: with its player until the script begins, then with his role. */
export function seatLookFor({ script, step, isRunning, room }: JubenGame, { uid, position, name, icon }: RoomPosition) {
  const role = isRunning ? script?.roles.findLast((one) => one.position === position) : undefined;
  const player = uid ? script?.roles.findLast((one) => one.uid === uid) : undefined;
  const isDone = isRunning ? isPlayStep(step) && player?.done.includes(step) : player?.isReady;

  const faceFor = () => {
    if (isRunning) return { name: role?.name ?? "", icon: role?.icon || undefined };
    return uid ? { name, icon } : { name: R.string("juben_invite"), icon: undefined };
  };
  const badgeFor = (): JubenSeatBadge | undefined => {
    if (!uid) return isPlayStep(step) ? "left" : undefined;
    if (isDone) return "done";
    return !isRunning && uid === room.config?.uid ? "owner" : undefined;
  };
  return {
    ...faceFor(),
    /** The user on this seat, or the player who has left it during the game. */
    uid: uid || (role?.uid ?? 0),
    isOwn: isRunning && role !== undefined && role.uid === Session.uid,
    badge: badgeFor(),
  };
}
