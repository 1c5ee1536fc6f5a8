import { ActiveSet } from "./ActiveSet";

/** All running voice recordings. Rooms do not hear the user meanwhile, as he speaks to the recording's receiver. */
export const recordings = new ActiveSet();
