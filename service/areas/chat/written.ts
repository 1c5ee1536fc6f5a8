import { kept } from "../../world/kept";
import { relations } from "../../world/relations";

/** Whom each account has ever written to. */
const written = kept<number, Map<number, 1>>("written");

export const noteWritten = (uid: number, to: number) => void written.inner(uid).set(to, 1);
export const writtenTo = (uid: number): number[] => [...(written.get(uid)?.keys() ?? [])];
/** Others are strangers to him: who answers one knows him from then on. */
export const knows = (uid: number, other: number) => relations.isFollowing(uid, other) || (written.get(uid)?.has(other) ?? false);
