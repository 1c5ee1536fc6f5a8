import { hasListeners, playClip } from "../../voice/voice";
import { scheduleBots } from "../../world/botSchedule";
import { seededRandom } from "../../world/seededRandom";
import { rooms } from "./rooms";
import { voiceListenersOf } from "./voiceListenersOf";

const luck = seededRandom("voices");
const talking = new Set<number>();

/** Plays a clip of a simulated speaker now and then, in channels with listeners. */
scheduleBots(3000, () => {
  for (const [rid, { list, visitors }] of rooms.all) {
    const channel = `${rid}`;
    if (!hasListeners(channel) || talking.has(rid) || luck.next() < 0.4) continue;
    const speakers = list.filter(({ uid }) => visitors.get(uid)?.who.simulated && voiceListenersOf(channel, uid, 1));
    if (!speakers.length) continue;
    talking.add(rid);
    playClip(channel, luck.pickFrom(speakers).uid, luck.pickFrom(["welcome", "tired", "song", "turn", "funny"] as const))
      .catch(console.error)
      .finally(() => talking.delete(rid));
  }
});
