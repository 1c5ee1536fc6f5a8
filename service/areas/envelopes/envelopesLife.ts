import { accounts } from "../../world/accounts";
import { chance } from "../../world/chance";
import { everyNow } from "../../world/habits";
import { groups } from "../chat/groups";
import { openEnvelopes, shareOf, takeShare } from "./envelopes";

const luck = chance("envelopes");

/** In a family somebody always looks at his phone. */
everyNow(3000, () => {
  for (const envelope of openEnvelopes()) {
    const members = groups.members(envelope.group).flatMap((uid) => accounts.get(uid) ?? []);
    const waiting = members.filter((who) => who.simulated && who.uid !== envelope.from && shareOf(envelope, who) === undefined);
    if (waiting.length && luck.next() < 0.5) takeShare(luck.of(waiting), envelope.id);
  }
});
