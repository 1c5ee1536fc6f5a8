import type { BotClip } from "../../voice/clips";
import type { Account } from "../../world/accounts";
import { seededRandom } from "../../world/seededRandom";

/** Recordings, with their lengths. */
const clips: [BotClip, seconds: number][] = [
  ["welcome", 7],
  ["tired", 8],
  ["song", 5],
  ["turn", 5],
  ["funny", 5],
];

/**
 * A simulated companion's recorded introduction as `path:seconds`; some have none. Each has its own path, or else two would
 * seem to play at once.
 */
export function introductionOf({ uid, simulated }: Account) {
  const { next, pickFrom } = seededRandom(`voice ${uid}`);
  if (!simulated || next() < 0.25) return "";
  const [clip, seconds] = pickFrom(clips);
  return `clip/${uid}/${clip}.opus:${seconds}`;
}
