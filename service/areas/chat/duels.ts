import type { Duel } from "../../../wire/profile";
import type { Account } from "../../world/accounts";
import { chance } from "../../world/chance";
import { games } from "./games";

/** Those that somebody likes to be challenged to, and how he has fared. */
export function duelsOf({ uid, simulated }: Account): { games: Duel[]; game_complete: number; game_success: number } {
  const { next, int } = chance(`duels ${uid}`);
  const liked = [...games.values()].filter(() => simulated && next() < 0.5);
  const complete = liked.length ? int(5, 120) : 0;
  const duels = liked.map(({ id, name }) => ({ id, name, icon: `duel/${id}.webp` }));
  return { games: duels, game_complete: complete, game_success: int(0, complete + 1) };
}
