import { openStores } from "./openStores";

/** What this browser knows of itself, whoever is logged in. */
export const openFacts = (device: string) => openStores(`host-${device}`, "facts");
