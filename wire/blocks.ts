declare module "./replies" {
  interface Replies {
    "block/blacklist": { uid: number; icon: string; name: string; sign: string }[];
    /** Blocks somebody, or ends that. */
    "block/action": Nothing;
  }
}

export {};
