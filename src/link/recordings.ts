import { ActiveSet } from "./ActiveSet";

/** All running voice recordings, of any engine. Rooms do not hear the user meanwhile. */
export const recordings = new ActiveSet();
