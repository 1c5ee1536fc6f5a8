/** One of somebody's guards. */
export interface ListedGuard {
  uid: number;
  name: string;
  icon: string;
  /** 1 is gold, 2 silver, 3 brass. */
  defend: number;
  /** How long he still is one, in words. */
  expire: string;
}

declare module "./replies" {
  interface Replies {
    "profile/defendList": ListedGuard[];
  }
}
