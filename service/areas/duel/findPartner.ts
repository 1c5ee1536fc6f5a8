import { accounts } from "../../world/accounts";
import { chance } from "../../world/chance";
import { now } from "../../world/clock";
import { presence } from "../../world/presence";
import { relations } from "../../world/relations";
import { isBusy } from "./lobby";

const luck = chance(`partners ${now()}`);

/** A simulated player for somebody: one who is there, and not with anybody else. */
export function findPartner(uid: number): number | undefined {
  const free = [...accounts.all.values()].filter(
    (who) => who.simulated && presence.isOnline(who.uid) && !relations.isApart(uid, who.uid) && !isBusy(who.uid),
  );
  return free.length ? luck.of(free).uid : undefined;
}
