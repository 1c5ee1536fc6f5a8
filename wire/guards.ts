import { type Asks, maybe, number, one, type QuestionsOf } from "./questions";

/** A card in full, a coupon a part: of a guard for a person, or for a radio host. */
export const guardStocks = ["defend", "radio-defend", "coupon"] as const;

/** For seven days, in whole cents, from the highest level down: to guard a person, or a radio host. */
export const guardPrices = { defend: [520_000, 52_000, 5200], "radio-defend": [52_000, 5200, 520] } as const;

/** What lies in the buyer's bag and pays for a guard. */
export interface HeldForGuard {
  type: (typeof guardStocks)[number];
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

export const questions = () =>
  ({
    "profile/defendList": { uid: number },
    "profile/defend": { uid: number },
    "profile/commoditiesnum": { type: maybe(one("radio-defend")) },
  }) satisfies Asks;

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "profile/defendList": ListedGuard[];
    /** What the asker is to somebody, and may become. */
    "profile/defend": { data: { position: number }[] };
    /** What pays for the guards of a radio host, by their level. */
    "profile/commoditiesnum": Record<number, HeldForGuard & { only_newpay: number; state: number }>;
  }
  interface Beside {
    "profile/defend": { toName: string; icon: string; commodities: Record<number, HeldForGuard> };
  }
}
