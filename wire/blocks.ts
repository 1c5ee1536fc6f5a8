/**
 * Adds the type of the blacklist's reply to the shared `Replies`.
 */
declare module "./replies" {
  interface Replies {
    "block/blacklist": { uid: number; icon: string; name: string; sign: string }[];
  }
}

/**
 * Makes this a module, without which the declaration above could not extend `./replies`.
 */
export {};
