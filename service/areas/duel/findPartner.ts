/*
 * Picks a random partner for a user whose lobby has a free place. `undefined` means that nobody is
 * free now, and the caller may try again later.
 */
import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { presence } from "../../world/presence";
import { seededRandom } from "../../world/seededRandom";
import { isInDuel } from "./lobby";

const luck = seededRandom(`partners ${now()}`);

/** Finds a simulated player who is online and not in another game. */
export function findPartner(uid: number): number | undefined {
  // A block in either direction excludes the player.
  const free = [...accounts.all.values()].filter(
    (who) => who.simulated && presence.isOnline(who.uid) && !accountRelations.isEitherBlocked(uid, who.uid) && !isInDuel(who.uid),
  );
  return free.length ? luck.pickFrom(free).uid : undefined;
}
