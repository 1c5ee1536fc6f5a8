import {
  enumOf,
  type FieldParser,
  flag,
  id,
  number,
  optionalField,
  type RequestFieldsOf,
  type RequestSchema,
} from "./requestSchema";

/** The account, as logins and `account/sync` return it. Sections that were requested by name begin with "_". */
export interface AccountData {
  uid: number;
  name: string;
  icon: string;
  sign: string;
  /** 1 is male, 2 female. */
  sex: number;
  birthday: string;
  /** 0: new, 1: normal, 2: disabled, 3: companion. */
  role: number;
  vip: number;
  vip_new: number;
  title: number;
  /** From 2 on the user can neither write nor enter rooms: he is banned, or the account is closed. */
  deleted: number;
  pay_money: number;
  version: number;
  token?: string;
}

/** The balances, in whole cents. */
export interface Balances {
  money: number;
  money_cash: number;
  money_cash_b: number;
  money_order: number;
  money_debts: number;
}

export interface AccountSections {
  _money: Balances;
  _banner: number;
  _orderservice: { service_forbidden: number; service_pause: number };
  /** `_mobile`: from 1 on a phone is bound. `_idcard`: from 3 on the identity is verified. */
  _mobile: number;
  _idcard: number;
  /** The safe phone number, or "". */
  _safemobile: string;
  _bankcard: number;
  _alipay: number;
}

/** A user or a group, as lists and chats show it. */
export interface NamedUser {
  uid: number;
  version: number;
  name: string;
  /** The nickname that the requesting user has given this one. */
  mark: string;
  icon: string;
  /** Only sent for a group: its members, and whether the requesting user may write there (`ok`), or why not (`msg`). */
  members?: { icon: string }[];
  ok?: boolean;
  msg?: string;
}

/** What a chat needs to know of the other person: `cloud/profile` with `relationship=1`. */
export interface PeerProfile extends NamedUser {
  title: number;
  /** The voice room that the user is in, 0 without one. */
  rid: number;
  need_verify: number;
  _friend: number;
  _defend: number;
  stranger_msg: number;
  _fans: number;
  _familiar_r: number;
  /** 1: an automatic help desk, which also suggests topics while the user types. */
  _service: number;
}

/** An entry of `cloud/all`. */
export interface UserState {
  uid: number;
  online: number;
  room: number;
  roomicon: string;
  prefix: string;
}

/** Reads user ids, separated by commas. Skips invalid ones, so that the others can still be looked up. */
const people: FieldParser<readonly number[]> = (sent) => sent.split(",").flatMap((uid) => id(uid) ?? []);

export const questions = () => {
  const wanted = optionalField(flag);
  return {
    /** Each field requests the section of its name. */
    "account/sync": {
      money: wanted,
      banner: wanted,
      orderservice: wanted,
      point: wanted,
      setting: wanted,
      mobile: wanted,
      idcard: wanted,
      safemobile: wanted,
      bankcard: wanted,
      alipay: wanted,
    },
    /** Reports that the app is in use, and whether in youth mode. */
    "account/here": { minor: flag },
    /** `ids`: a JSON list of user ids. Refused when too long, because JSON that was cut cannot be read. */
    "profile/uploadSeeUids": { ids: (sent: string) => (sent.length > 100_000 ? undefined : sent) },
    /** `uid` may come out of a link, so it can be 0: the response then says that there is no such user. */
    "cloud/profile": {
      type: optionalField(enumOf("private", "group")),
      uid: number,
      relationship: optionalField(flag),
      version: optionalField(number),
    },
    "cloud/all": { uids: people },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/sync": AccountData & Partial<AccountSections>;
    "account/available": { available: number; money_order: number; use: number };
    "account/here": Nothing;
    "profile/uploadSeeUids": Nothing;
    /** `forbidden`: when the mute of a group's member ends, in seconds. 0: not muted, or without end. */
    "cloud/profile": (NamedUser & { forbidden?: number }) | PeerProfile;
    "cloud/all": { config: UserState[]; users: NamedUser[] };
  }
}
