/** What lies in the buyer's bag and pays for a guard. */
export interface HeldForGuard {
  /** What it is, not the single thing. */
  id: number;
  num: number;
  /** What it takes off, in whole cents. */
  duction_money: number;
}

/** One of somebody's guards. */
export interface ListedGuard {
  uid: number;
  name: string;
  icon: string;
  /** 1 is a CP, 2 a sweetheart, 3 a newcomer. */
  defend: number;
  /** How long he still is one, in words. */
  expire: string;
}

declare module "./replies" {
  interface Replies {
    "profile/defendList": ListedGuard[];
    /** What the asker is to somebody, and may become. */
    "profile/defend": { data: { position: number }[] };
    /** What pays for the guards of a radio host, by their level. */
    "profile/commoditiesnum": Record<
      number,
      HeldForGuard & { type: "radio-defend" | "coupon"; only_newpay: number; state: number }
    >;
  }
  interface Beside {
    "profile/defend": { toName: string; icon: string; commodities: Record<number, HeldForGuard & { type: "defend" | "coupon" }> };
  }
}
