import type { DuelRecord } from "../../../wire/profile";
import type { Account } from "../../world/accounts";
import { chatGames } from "../chat/chatGames";
import { duelScore } from "./scores";

/** The games to which a user can be challenged, and his results in them. */
export function duelsOf(who: Account): { games: DuelRecord[]; game_complete: number; game_success: number } {
  const duels = [...chatGames.values()].map(({ id, name, icon }) => ({ id, name, icon }));
  const { played, won } = duelScore(who);
  return { games: duels, game_complete: played, game_success: won };
}
