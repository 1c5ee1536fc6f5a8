import { type Asks, flag, id, maybe, number, one, type QuestionsOf, type Reader } from "./questions";

/** What a login and the account sync tell of the account. Whatever is asked for by name comes with a leading "_". */
export interface AccountData {
  uid: number;
  name: string;
  icon: string;
  sign: string;
  /** 1 is a man, 2 a woman. */
  sex: number;
  birthday: string;
  /** New, normal, disabled, companion. */
  role: number;
  vip: number;
  vip_new: number;
  title: number;
  /** 2 and above: a closed account. */
  deleted: number;
  pay_money: number;
  version: number;
  token?: string;
}

/** In hundredths. */
export interface Money {
  money: number;
  money_cash: number;
  money_cash_b: number;
  money_order: number;
  money_debts: number;
}

export interface AccountSections {
  _money: Money;
  _banner: number;
  _orderservice: { service_forbidden: number; service_pause: number };
  /** From 1 on the phone is bound, from 3 on the identity is checked. */
  _mobile: number;
  _idcard: number;
  /** Empty without one. */
  _safemobile: string;
  _bankcard: number;
  _alipay: number;
}

/** A user or a group under its name. */
export interface NamedUser {
  uid: number;
  version: number;
  name: string;
  /** How the asker calls this user. */
  mark: string;
  icon: string;
  /** Of a group, with whether the asker may write there, and why not. */
  members?: { icon: string }[];
  ok?: boolean;
  msg?: string;
}

/** `cloud/profile/` with `relationship=1`: what a chat needs to know of the other side. */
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
  /** 1: it answers by itself, and knows questions to what is being typed. */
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

/** Of those who wrote or were written to: what is no user among them leaves the others readable. */
const people: Reader<readonly number[]> = (sent) => sent.split(",").flatMap((uid) => id(uid) ?? []);

export const questions = () => {
  const wanted = maybe(flag);
  return {
    /** Each asks for the section of its name. */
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
    /** The user has the app before him, in youth mode or not. */
    "account/here": { minor: flag },
    /** A list in JSON, which nobody can cut. */
    "profile/uploadSeeUids": { ids: (sent: string) => (sent.length > 100_000 ? undefined : sent) },
    /** `uid` comes out of links, too: the answer says that there is no such user. */
    "cloud/profile": { type: maybe(one("private", "group")), uid: number, relationship: maybe(flag), version: maybe(number) },
    "cloud/all": { uids: people },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/sync": AccountData & Partial<AccountSections>;
    "account/available": { available: number; money_order: number; use: number };
    "account/here": Nothing;
    "profile/uploadSeeUids": Nothing;
    "cloud/profile": NamedUser | PeerProfile;
    "cloud/all": { config: UserState[]; users: NamedUser[] };
  }
}
