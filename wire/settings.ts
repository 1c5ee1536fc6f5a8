import type { LoginData } from "./login";

/** One of the accounts with the same safe number. */
export interface SmallAccount {
  uid: number;
  name: string;
  icon: string;
  online: number;
  /** How long ago it was there. */
  online_diff: string;
}

export interface SettingInfo {
  mobile: string;
  safe_mobile: string;
  small_accounts: SmallAccount[];
  /** Whether the switch for strangers' messages is offered, and 0 where they are refused. */
  stranger_msg_show: number;
  stranger_msg: number;
  /** 0: not offered; 1 takes part in matched chats, 2 does not. */
  push_wakeup_chat: number;
  /** 1: no reward boxes. */
  close_box_receive: number;
}

declare module "./replies" {
  interface Replies {
    "account/setinfo": SettingInfo;
    "account/certSettingSimple": Nothing;
    "account/strangermsg": Nothing;
    "account/pushwakeupMsg": Nothing;
    "account/closeboxreceive": Nothing;
    "account/smallaccountlogin": LoginData;
  }
}
