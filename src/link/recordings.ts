import { ActiveSet } from "./ActiveSet";

/** What is said into a recording is for its receiver, not for a room where its user may talk, whatever engine records. */
export const recordings = new ActiveSet();
