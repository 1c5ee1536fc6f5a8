import { openDB } from "idb";

/** What this browser knows of itself, whoever is logged in. */
export const openFacts = async (device: string) =>
  openDB(`host-${device}`, 1, { upgrade: (db) => void db.createObjectStore("facts") });
