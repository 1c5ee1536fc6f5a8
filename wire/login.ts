import type { AccountData } from "./account";

/** What every way of logging in answers with. */
export interface LoginData extends AccountData {
  token: string;
  /** Opens the app's own websocket. */
  game_login_token: string;
  /** Names this device at its next login. */
  dtoken: string;
}

declare module "./replies" {
  interface Replies {
    /** The token that the code must come back with. */
    "account/sendVerifyCode": string;
    "account/login": AccountData;
    "account/onekeylogin": AccountData;
    "account/wechatLogin": AccountData;
    "account/qqLogin": AccountData;
  }
}
