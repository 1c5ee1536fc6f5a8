import { ActiveSet } from "./ActiveSet";

/**
 * All running voice recordings, whatever engine records. Meanwhile rooms do not hear the user, as his words are for the
 * recording's receiver.
 */
export const recordings = new ActiveSet();
