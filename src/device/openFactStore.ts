import { openStores } from "./openStores";

/** Opens the store for facts about this browser. All accounts share it. */
export const openFactStore = (device: string) => openStores(`host-${device}`, "facts");
