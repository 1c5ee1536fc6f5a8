import type { Balances } from "./account";
import type { LoginData } from "./login";
import { enumOf, flag, id, number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

export const outsideApps = ["wechat", "qq"] as const;
export const loginWays = [...outsideApps, "phone"] as const;

/** One of the accounts with the same safe phone number. */
export interface LinkedAccount {
  uid: number;
  name: string;
  icon: string;
  online: number;
  /** How long ago the account was online, as text. */
  online_diff: string;
}

/** A WeChat or QQ account that can log in to this account. */
export interface OutsideBinding {
  platform: (typeof outsideApps)[number];
  nickname: string;
  /** Identifies the binding when it is removed. */
  key: string;
}

/** An account to choose from after a login by safe phone number. */
export interface AccountChoice extends LinkedAccount {
  /** The usual way to log in, and the name or number used for it. */
  platform: (typeof loginWays)[number];
  nickname: string;
  mobile: string;
}

export interface SettingInfo {
  mobile: string;
  safe_mobile: string;
  role: number;
  /** From 3 on the identity is verified. */
  idcard: number;
  money: Balances;
  ptdata: OutsideBinding[];
  small_accounts: LinkedAccount[];
  /** The guild, or 0. Its administrator also gets `brokerUrl`, the guild's page. */
  bid: number;
  brokerAdmin: number;
  brokerUrl: string;
  /** `stranger_msg_show`: whether the switch for strangers' messages is shown. `stranger_msg` 0: they are refused. */
  stranger_msg_show: number;
  stranger_msg: number;
  /** Whether the user takes part in matched chats. 0: not offered, 1: yes, 2: no. */
  push_wakeup_chat: number;
  /** 1: the user gets no reward boxes. */
  close_box_receive: number;
}

/** Why an account cannot be closed: the number of the condition that is not met, and what is wrong. */
export interface AccountClosureObstacle {
  no: number;
  why: string;
}

export const questions = () => {
  const binding = enumOf("bind", "safe_bind");
  const [mobile, code, token] = [text(20), text(20), text(100)];
  return {
    "account/setinfo": { v: optionalField(number) },
    "account/certSettingSimple": { service_pause: flag },
    /** `value`: strangers may write. */
    "account/strangermsg": { value: flag },
    /** `value`: the user wants no matched chats. */
    "account/pushwakeupMsg": { value: flag },
    /** `value`: the user wants no reward boxes. */
    "account/closeboxreceive": { value: flag },
    "account/smallaccountlogin": { target: id, dtoken: token },
    "account/setvalidcode": { mobile, code, type: binding, token: optionalField(token) },
    "account/setvalidbind": { mobile, code, type: binding, token },
    "account/setunbind": { type: enumOf(...outsideApps), key: token },
    /** Lists the accounts with this safe number. With a `uid` it logs in to that account, by the code or the list's token. */
    "account/safelogin": {
      mobile,
      code: optionalField(code),
      token: optionalField(token),
      uid: optionalField(id),
      dtoken: optionalField(token),
    },
    "account/cancel": { mobile, code },
    "account/cancelconfirm": { op: enumOf("confirm", "cancel") },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    "account/setinfo": SettingInfo;
    "account/certSettingSimple": Nothing;
    "account/strangermsg": Nothing;
    "account/pushwakeupMsg": Nothing;
    "account/closeboxreceive": Nothing;
    "account/smallaccountlogin": LoginData;
    /** Proves that the user still has the present number. The token allows one change of it. */
    "account/setvalidcode": { token: string };
    "account/setvalidbind": { token: string };
    "account/setunbind": Nothing;
    /** The accounts with this safe number, or with a `uid` the login to that account. */
    "account/safelogin": AccountChoice[] | LoginData;
    /** `status` of closing the account. 0: not requested, 1: in review, 2: waits for the user's final confirmation. */
    "account/cancelstatus": { status: number; obstacles: AccountClosureObstacle[] };
    "account/cancel": Nothing;
    "account/cancelconfirm": Nothing;
  }
  interface ReplyExtras {
    /** Allows the login to one account of the list. */
    "account/safelogin": { token: string };
    /** The account's phone number. */
    "account/cancelstatus": { phone: string };
  }
}
