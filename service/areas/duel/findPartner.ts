import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { presence } from "../../world/presence";
import { seededRandom } from "../../world/seededRandom";
import { isBusy } from "./lobby";

const luck = seededRandom(`partners ${now()}`);

/** A simulated player for somebody: one who is there, and not with anybody else. */
export function findPartner(uid: number): number | undefined {
  const free = [...accounts.all.values()].filter(
    (who) => who.simulated && presence.isOnline(who.uid) && !accountRelations.isEitherBlocked(uid, who.uid) && !isBusy(who.uid),
  );
  return free.length ? luck.pickFrom(free).uid : undefined;
}
