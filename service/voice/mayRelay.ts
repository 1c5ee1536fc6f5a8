import { tokenBucket } from "../world/tokenBucket";

/** Bytes that count for each packet beside its sound. */
const perPacket = 150;

/** Bytes for one speaker: a voice takes 12 kB a second, and six seconds of it may arrive at once. */
const mayTake = tokenBucket(150_000, 30_000, () => performance.now());

/** Counts a speaker's packet. False when there are far more of them than a voice has. */
export const mayRelay = (uid: number, payload: Uint8Array) => mayTake(uid, payload.length + perPacket);
