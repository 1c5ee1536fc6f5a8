import { enumOf, number, optionalField, type RequestFieldsOf, type RequestSchema } from "./requestSchema";

/** What can pay for a guard, of a user ("defend") or a radio host: a card pays in full, a coupon in part. */
export const guardPaymentItems = ["defend", "radio-defend", "coupon"] as const;

/** The prices for seven days as a guard, in whole cents, from the highest level down. */
export const guardPrices = { defend: [520_000, 52_000, 5200], "radio-defend": [52_000, 5200, 520] } as const;

/** An item in the buyer's bag that can pay for a guard. */
export interface HeldForGuard {
  type: (typeof guardPaymentItems)[number];
  /** The id of the item's kind, not of the single item. */
  id: number;
  num: number;
  /** The discount, in whole cents. */
  duction_money: number;
}

/** One of a user's guards. */
export interface ListedGuard {
  uid: number;
  name: string;
  icon: string;
  /** 1: couple (CP), 2: sweetheart, 3: newcomer. */
  defend: number;
  /** How long the user stays a guard, as text. */
  expire: string;
}

export const questions = () =>
  ({
    "profile/defendList": { uid: number },
    "profile/defend": { uid: number },
    "profile/commoditiesnum": { type: optionalField(enumOf("radio-defend")) },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "profile/defendList": ListedGuard[];
    /** The guard levels for another user that the requesting user has or can buy. */
    "profile/defend": { data: { position: number }[] };
    /** The items that can pay for the guard of a radio host, by its level. */
    "profile/commoditiesnum": Record<number, HeldForGuard & { only_newpay: number; state: number }>;
  }
  interface ReplyExtras {
    "profile/defend": { toName: string; icon: string; commodities: Record<number, HeldForGuard> };
  }
}
