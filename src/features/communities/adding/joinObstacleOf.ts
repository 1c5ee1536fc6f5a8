import type { FamilyFriend } from "../family/familyApi";
import { R } from "../R";

/** Why a friend cannot join a family; empty if he can. */
export function joinObstacleOf({ state }: Partial<FamilyFriend>): string {
  if (state === "black") return R.string("fleet_in_black_list");
  if (state === "normal") return R.string("fleet_already_add");
  return state === "already" ? R.string("user_in_other_fleet") : "";
}
