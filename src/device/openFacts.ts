import { openStores } from "./openStores";

/** Opens the store for facts about this browser. All accounts share it. */
export const openFacts = (device: string) => openStores(`host-${device}`, "facts");
