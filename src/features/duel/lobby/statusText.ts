import { R } from "../R";
import type { LobbyState } from "./GameLobby";

/** What stands between the two. Only the side that pays waits for the other one from the start. `isCalling`: he is still on the phone. */
export const statusText = (status: LobbyState, isActive: boolean, isCalling = false) => {
  const texts = {
    seeking: isCalling ? "duel_is_calling" : "duel_seeking",
    met: isActive ? "duel_other_begins" : "duel_may_begin",
    begun: "duel_other_begins",
    awaited: "duel_other_has_begun",
    runs: "duel_runs",
  } as const;
  return R.string(texts[status]);
};

/** Who does not pay begins first, and the other one follows. */
export const isStartDisabled = (status: LobbyState, isActive: boolean, isJoining: boolean) =>
  isJoining || status !== (isActive ? "awaited" : "met");
