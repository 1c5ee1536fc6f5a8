import { isHeard, playClip } from "../../voice/voice";
import { chance } from "../../world/chance";
import { everyNow } from "../../world/habits";
import { rooms } from "./rooms";
import { hears } from "./voice";

const luck = chance("voices");
const talking = new Set<number>();

/** Where somebody listens, one of the people on the seats says something now and then. */
everyNow(3000, () => {
  for (const [rid, { list, visitors }] of rooms.all) {
    const channel = `${rid}`;
    if (!isHeard(channel) || talking.has(rid) || luck.next() < 0.4) continue;
    const speakers = list.filter(({ uid }) => visitors.get(uid)?.who.simulated && hears(channel, uid, 1));
    if (!speakers.length) continue;
    talking.add(rid);
    playClip(channel, luck.of(speakers).uid, luck.of(["welcome", "tired", "song", "turn", "funny"] as const))
      .catch(console.error)
      .finally(() => talking.delete(rid));
  }
});
