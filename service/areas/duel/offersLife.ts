import { performance } from "node:perf_hooks";
import { appWires } from "../../server/wires";
import { accounts } from "../../world/accounts";
import { chance } from "../../world/chance";
import { everyNow } from "../../world/habits";
import { presence } from "../../world/presence";
import { relations } from "../../world/relations";
import { games } from "../chat/games";
import { findPartner } from "./findPartner";
import { isBusy, meet } from "./lobby";
import { scoreOf } from "./scores";

const minute = 60_000;
const luck = chance(`offers ${Date.now()}`);

/** Phones on which something goes on that a game would disturb. */
const paused = new Set<number>();
appWires.on("GamePause", ({ me }) => void (me && paused.add(me.uid)));
appWires.on("GameResume", ({ me }) => void (me && paused.delete(me.uid)));

/** Since when somebody is left in peace, by this machine's own clock: a shift of the world's must not call anybody. */
const since = new Map<number, number>();
appWires.onOpen(({ uid }) => {
  paused.delete(uid);
  if (!since.has(uid)) since.set(uid, performance.now());
});

/** Who has played before is asked sooner. */
function mayBeAsked(uid: number) {
  const who = accounts.get(uid);
  const rest = who && scoreOf(who).played ? 5 * minute : 15 * minute;
  const isFree = !paused.has(uid) && !presence.roomOf(uid) && !isBusy(uid);
  return who?.role !== 0 && isFree && performance.now() - (since.get(uid) ?? performance.now()) > rest;
}

// a game begins by itself for who just looks around: with another one who does, else with somebody simulated
everyNow(20_000, () => {
  const free = [...appWires.uids].filter(mayBeAsked);
  for (const uid of free) {
    if (isBusy(uid)) continue;
    since.set(uid, performance.now());
    const other = free.find((other) => other !== uid && !isBusy(other) && !relations.isApart(uid, other));
    const partner = other ?? findPartner(uid);
    if (other) since.set(other, performance.now());
    if (partner)
      meet({ gid: luck.of([...games.keys()]), players: luck.next() < 0.5 ? [uid, partner] : [partner, uid], isInvite: false });
  }
});
