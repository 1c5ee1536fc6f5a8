import type { AccountData } from "./account";
import { type Asks, maybe, number, one, type QuestionsOf, text } from "./questions";

/** How long a code by text message is valid, in milliseconds. */
export const codeLife = 600_000;

/** What every way of logging in answers with. */
export interface LoginData extends AccountData {
  token: string;
  /** Opens the app's own websocket. */
  game_login_token: string;
  /** Names this device at its next login. */
  dtoken: string;
}

/** What a login already knows its user by is left out. */
export type AccountFacts = Omit<AccountData, "uid">;

/** What stands on a newcomer's first page. A refusal of his profile names the `field` that is meant. */
export const firstFields = ["icon", "name", "inviteCode"] as const;
export type FirstField = (typeof firstFields)[number];

export const questions = () => {
  /** What the number is for: to log in, as the account's own, or as the one that leads to all of a person's accounts. */
  const type = one("login", "bind", "safe_bind");
  const dtoken = maybe(text(100));
  /** What an outside app gave, and the phone that it was on. */
  const outside = {
    v: maybe(number),
    type: one("login", "bind"),
    manufacturer: maybe(text(100)),
    model: maybe(text(100)),
    dtoken,
  };
  return {
    "account/sendVerifyCode": { mobile: text(20), type },
    "account/login": { v: maybe(number), mobile: text(20), type, code: text(20), token: maybe(text(100)), dtoken },
    /** The operator's token. */
    "account/onekeylogin": { token: text(5000), type: maybe(one("bind")), dtoken },
    "account/wechatLogin": { ...outside, code: text(1000) },
    /** The token that QQ gave, and who its user is there. */
    "account/qqLogin": { ...outside, t: text(1000), o: text(200) },
    "account/profile": { name: text(200), sex: one("1", "2"), birthday: text(50), icon: text(200), inviteCode: maybe(text(50)) },
  } satisfies Asks;
};

declare module "./questions" {
  interface Questions extends QuestionsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** The token that the code must come back with. */
    "account/sendVerifyCode": string;
    "account/login": LoginData | AccountFacts;
    "account/onekeylogin": LoginData | AccountFacts;
    "account/wechatLogin": LoginData | AccountFacts;
    "account/qqLogin": LoginData | AccountFacts;
    "account/profile": AccountFacts;
  }
}
