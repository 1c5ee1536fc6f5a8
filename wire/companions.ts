import {
  enumOf,
  flag,
  id,
  number,
  optionalField,
  type RequestFieldsOf,
  type RequestSchema,
  type Serial,
  text,
} from "./requestSchema";

/** A companion who can be ordered for a skill. */
export interface ListedCompanion {
  uid: number;
  icon: string;
  name: string;
  /** The nickname that the requesting user has given this companion. */
  _nick: string;
  sign: string;
  online: 0 | 1;
  /** How long ago the companion was online, as text. */
  online_diff: string;
  city: string;
  /** The room that the companion is in, or 0. */
  in_room: number;
  /** The skill's id, its name, and the id of this companion's offer. */
  _cid: number;
  _name: string;
  _id: Serial;
  /** In cents, for one `price_unit`. */
  _price: number;
  price_unit: string;
  level: string;
  /** A voice recording, as `path:seconds`. */
  _audio: string;
}

/** The lists of companions, each with its own selection and order. "switch" uses the filters of `home/switch`. */
export const companionSortings = ["multiple", "hot", "price", "city", "switch"] as const;
export type CompanionSorting = (typeof companionSortings)[number];

export const questions = () =>
  ({
    "home/list": {
      cid: number,
      rank: enumOf(...companionSortings),
      page: optionalField(number),
      version: optionalField(number),
      cityCode: optionalField(text(20)),
      sex: optionalField(number),
      level: optionalField(text(20)),
      discount: optionalField(flag),
      ordering: optionalField(enumOf("multiple", "score", "hot")),
      /** In cents. `price` 0: any price. */
      price: optionalField(number),
      pricemin: optionalField(number),
      pricemax: optionalField(number),
    },
    "room/enterrecommond": { rid: id, uid: id },
    /** `pid`: the skill for which the user seeks companions. */
    "room/idleorderroom": { pid: optionalField(number), type: enumOf("game") },
  }) satisfies RequestSchema;

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** The id, as text, of an order room whose boss seat is free. */
    "room/idleorderroom": string;
    "home/list": ListedCompanion[];
    "room/enterrecommond": Nothing;
  }
  interface ReplyExtras {
    "home/list": { more: boolean };
  }
}
