import { kept } from "../../world/kept";

/** Whom each account has ever written to: who answers a stranger knows him from then on. */
const written = kept<number, Map<number, 1>>("written");

export const noteWritten = (uid: number, to: number) => void written.inner(uid).set(to, 1);
export const writtenTo = (uid: number): number[] => [...(written.get(uid)?.keys() ?? [])];
