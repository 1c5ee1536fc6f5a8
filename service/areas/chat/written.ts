import { accountRelations } from "../../world/accountRelations";
import { persistentMap } from "../../world/kept";

/** The users that each account has ever written to. */
const written = persistentMap<number, Map<number, 1>>("written");

export const noteWritten = (uid: number, to: number) => void written.getOrCreateMap(uid).set(to, 1);
export const contactsOf = (uid: number): number[] => [...(written.get(uid)?.keys() ?? [])];
/** Whether a user follows `other` or has written to him, so that `other` is no stranger to him. */
export const hasWrittenTo = (uid: number, other: number) =>
  accountRelations.isFollowing(uid, other) || (written.get(uid)?.has(other) ?? false);
