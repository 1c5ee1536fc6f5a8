import type { DuelRecord } from "../../../wire/profile";
import type { Account } from "../../world/accounts";
import { chatGames } from "../chat/chatGames";
import { duelScore } from "./scores";

/** Those that somebody can be challenged to, and how he has fared. */
export function duelsOf(who: Account): { games: DuelRecord[]; game_complete: number; game_success: number } {
  const duels = [...chatGames.values()].map(({ id, name, icon }) => ({ id, name, icon }));
  const { played, won } = duelScore(who);
  return { games: duels, game_complete: played, game_success: won };
}
