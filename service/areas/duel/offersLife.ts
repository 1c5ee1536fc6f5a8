import { appWires } from "../../server/wires";
import { accounts, isLeftInPeace } from "../../world/accounts";
import { chance } from "../../world/chance";
import { now } from "../../world/clock";
import { everyNow } from "../../world/habits";
import { presence } from "../../world/presence";
import { type Duel, duels, isIn } from "./duels";
import { findPartner } from "./findPartner";
import { awaitsAnswer } from "./invitations";
import { isBusy, meet } from "./lobby";
import { isThere } from "./tables";

/** Later he does something else, and a lobby would take his screen from it. */
const mood = 60_000;
const luck = chance(`offers ${Date.now()}`);

/** Phones on which something goes on that a game would disturb. */
const paused = new Set<number>();
appWires.on("GamePause", ({ me }) => void (me && paused.add(me.uid)));
appWires.on("GameResume", ({ me }) => void (me && paused.delete(me.uid)));
appWires.onOpen(({ uid }) => void paused.delete(uid));

/** The last game after which each was asked. */
const asked = new Map<number, string>();

const lastOf = (uid: number) => [...duels.values()].findLast((duel) => isIn(duel, uid));

/** He has played to the end, closed the board a moment ago, and does nothing else yet. */
function wantsMore(uid: number, last: Duel) {
  if (last.outcome === undefined || last.why === "left" || now() - last.time > mood) return false;
  if (asked.get(uid) === last.rid || isThere(last, uid) || awaitsAnswer(uid)) return false;
  asked.set(uid, last.rid);
  const me = accounts.get(uid);
  return !(me && isLeftInPeace(me)) && !paused.has(uid) && !presence.roomOf(uid) && !isBusy(uid);
}

// nobody is called into a game who did not come from one: to all others a lobby opens by their own wish only
everyNow(2000, () => {
  for (const uid of [...appWires.uids]) {
    const last = lastOf(uid);
    const partner = last && wantsMore(uid, last) && findPartner(uid);
    if (!partner) continue;
    meet({ gid: last.gid, players: luck.next() < 0.5 ? [uid, partner] : [partner, uid], isInvite: false });
  }
});
