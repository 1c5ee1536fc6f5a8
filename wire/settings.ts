import type { Money } from "./account";
import type { LoginData } from "./login";
import { type Asks, flag, id, maybe, number, one, type QuestionsOf, text } from "./questions";

export const outsideApps = ["wechat", "qq"] as const;
export const loginWays = [...outsideApps, "phone"] as const;

/** One of the accounts with the same safe number. */
export interface SmallAccount {
  uid: number;
  name: string;
  icon: string;
  online: number;
  /** How long ago it was there. */
  online_diff: string;
}

/** An account of an outside app that logs in to this one. */
export interface OutsideBinding {
  platform: (typeof outsideApps)[number];
  nickname: string;
  /** Names it when it is to go. */
  key: string;
}

/** One of the accounts that a safe number leads to. */
export interface SafeAccount extends SmallAccount {
  /** How its owner mostly logs in, and the name or number that he has there. */
  platform: (typeof loginWays)[number];
  nickname: string;
  mobile: string;
}

export interface SettingInfo {
  mobile: string;
  safe_mobile: string;
  role: number;
  /** From 3 on the identity is checked. */
  idcard: number;
  money: Money;
  ptdata: OutsideBinding[];
  small_accounts: SmallAccount[];
  /** The guild, 0 without one; its administrator also gets its page. */
  bid: number;
  brokerAdmin: number;
  brokerUrl: string;
  /** Whether the switch for strangers' messages is offered, and 0 where they are refused. */
  stranger_msg_show: number;
  stranger_msg: number;
  /** 0: not offered; 1 takes part in matched chats, 2 does not. */
  push_wakeup_chat: number;
  /** 1: no reward boxes. */
  close_box_receive: number;
}

/** Keeps somebody from closing his account: the number of the condition that he does not meet, and what is wrong. */
export interface Obstacle {
  no: number;
  why: string;
}

export const questions = () => {
  const binding = one("bind", "safe_bind");
  const [mobile, code, token] = [text(20), text(20), text(100)];
  return {
    "account/setinfo": { v: maybe(number) },
    "account/certSettingSimple": { service_pause: flag },
    /** Whether they may write. */
    "account/strangermsg": { value: flag },
    /** True: no matched chats. */
    "account/pushwakeupMsg": { value: flag },
    /** True: no reward boxes. */
    "account/closeboxreceive": { value: flag },
    "account/smallaccountlogin": { target: id, dtoken: token },
    "account/setvalidcode": { mobile, code, type: binding, token: maybe(token) },
    "account/setvalidbind": { mobile, code, type: binding, token },
    "account/setunbind": { type: one(...outsideApps), key: token },
    /** With a `uid`, the code or the list's token logs in to that account. */
    "account/safelogin": { mobile, code: maybe(code), token: maybe(token), uid: maybe(id), dtoken: maybe(token) },
    "account/cancel": { mobile, code },
    "account/cancelconfirm": { op: one("confirm", "cancel") },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/setinfo": SettingInfo;
    "account/certSettingSimple": Nothing;
    "account/strangermsg": Nothing;
    "account/pushwakeupMsg": Nothing;
    "account/closeboxreceive": Nothing;
    "account/smallaccountlogin": LoginData;
    /** Proves that the present number is still read. The token lets it be changed once. */
    "account/setvalidcode": { token: string };
    "account/setvalidbind": { token: string };
    "account/setunbind": Nothing;
    /** Whom a safe number leads to, or with a `uid` the login of that account. */
    "account/safelogin": SafeAccount[] | LoginData;
    /** 0: nobody asked for the account's end, 1: it is being looked at, 2: its owner has the last word. */
    "account/cancelstatus": { status: number; obstacles: Obstacle[] };
    "account/cancel": Nothing;
    "account/cancelconfirm": Nothing;
  }
  interface Beside {
    /** Lets one account of the list be logged in to. */
    "account/safelogin": { token: string };
    /** The account's own number. */
    "account/cancelstatus": { phone: string };
  }
}
