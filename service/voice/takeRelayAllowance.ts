import { tokenBucket } from "../world/tokenBucket";

/** The overhead that counts for each packet, in bytes. */
const perPacket = 150;

/** The limit for one speaker: a voice needs 12 kB a second, and six seconds of it may arrive at once. */
const mayTake = tokenBucket(150_000, 30_000, () => performance.now());

/** Counts a speaker's packet. Returns false if he sends far more than a voice needs. */
export const takeRelayAllowance = (uid: number, payload: Uint8Array) => mayTake(uid, payload.length + perPacket);
