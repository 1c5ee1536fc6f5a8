/*
 * Gives each open envelope with waiting simulated members an even chance per run that one of them
 * takes a share through takeShare.
 */
import { accounts } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { tryTransaction } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { groups } from "../chat/groups";
import { shareOf, takeShare, unclaimedEnvelopes } from "./envelopes";

const luck = seededRandom("envelopes");

/** Lets simulated members take shares, one after another. */
scheduleBots(3000, () => {
  // Iterates over a copy, so takeShare may remove an emptied envelope during the loop.
  for (const envelope of unclaimedEnvelopes()) {
    const members = groups.members(envelope.group).flatMap((uid) => accounts.get(uid) ?? []);
    const waiting = members.filter((who) => who.simulated && who.uid !== envelope.from && shareOf(envelope, who) === undefined);
    if (waiting.length && luck.next() < 0.5) tryTransaction(() => takeShare(luck.pickFrom(waiting), envelope.id));
  }
});
