import type { BotClip } from "../../voice/clips";
import type { Account } from "../../world/accounts";
import { seededRandom } from "../../world/seededRandom";

/** With the seconds that they last. */
const clips: [BotClip, seconds: number][] = [
  ["welcome", 7],
  ["tired", 8],
  ["song", 5],
  ["turn", 5],
  ["funny", 5],
];

/** What a simulated companion says of himself, as `path:seconds`. Some say nothing. What two say alike are two recordings, or both would seem to speak. */
export function introductionOf({ uid, simulated }: Account) {
  const { next, pickFrom } = seededRandom(`voice ${uid}`);
  if (!simulated || next() < 0.25) return "";
  const [clip, seconds] = pickFrom(clips);
  return `clip/${uid}/${clip}.opus:${seconds}`;
}
