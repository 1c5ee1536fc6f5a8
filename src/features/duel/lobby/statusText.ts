import { R } from "../R";
import type { GameState } from "./GameLobby";

/** The text between the two cards. `isCalling`: the partner is on the phone. */
export const statusText = (status: GameState, isActive: boolean, isCalling = false) => {
  const texts = {
    seeking: isCalling ? "duel_is_calling" : "duel_seeking",
    met: isActive ? "duel_other_begins" : "duel_may_begin",
    begun: "duel_other_begins",
    awaited: "duel_other_has_begun",
    runs: "duel_runs",
  } as const;
  return R.string(texts[status]);
};

/** The player who does not pay begins first, then the one who pays. */
export const isStartDisabled = (status: GameState, isActive: boolean, isJoining: boolean) =>
  isJoining || status !== (isActive ? "awaited" : "met");
