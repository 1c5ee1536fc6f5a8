import { Session } from "../../../../base/session/Session";
import type { RoomPosition } from "../../session/records";
import type { JubenGame } from "./JubenGame";
import { R } from "./R";
import { isPlayStep } from "./records";

/** "left": his player has gone in the middle of it. */
export type Badge = "done" | "owner" | "left";

/** How a seat looks above the page: with its player until the script begins, then with his role. */
export function seatFor({ script, step, isRunning, room }: JubenGame, { uid, position, name, icon }: RoomPosition) {
  const role = isRunning ? script?.roles.findLast((one) => one.position === position) : undefined;
  const player = uid ? script?.roles.findLast((one) => one.uid === uid) : undefined;
  const isDone = isRunning ? isPlayStep(step) && player?.done.includes(step) : player?.isReady;
  return {
    name: isRunning ? (role?.name ?? "") : uid ? name : R.string("juben_invite"),
    icon: isRunning ? role?.icon : uid ? icon : undefined,
    /** Also who has left it while the game runs. */
    uid: uid || (role?.uid ?? 0),
    isOwn: isRunning && role !== undefined && role.uid === Session.uid,
    badge: badgeFor(),
  };

  function badgeFor(): Badge | undefined {
    if (!uid) return isPlayStep(step) ? "left" : undefined;
    if (isDone) return "done";
    return !isRunning && uid === room.config?.uid ? "owner" : undefined;
  }
}
