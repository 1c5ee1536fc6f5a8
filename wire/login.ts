import type { AccountData } from "./account";
import { enumOf, number, optionalField, type RequestFieldsOf, type RequestSchema, text } from "./requestSchema";

/** How long a code by text message is valid, in milliseconds. */
export const smsCodeLifeMs = 600_000;

/** The response to every kind of login. */
export interface LoginData extends AccountData {
  token: string;
  /** Opens the app's own websocket. */
  game_login_token: string;
  /** The device's token, which it sends at its next login. */
  dtoken: string;
}

/** The account after a change, for a user who is already logged in. */
export type AccountFacts = Omit<AccountData, "uid">;

/** The fields of a new user's first page. A refused profile names the `field` that is wrong. */
export const signupFields = ["icon", "name", "inviteCode"] as const;
export type SignupField = (typeof signupFields)[number];

export const questions = () => {
  /**
   * The purpose of a phone number: to log in, to bind it to the account, or
   * to bind it as the safe number, which leads to all accounts of a person.
   */
  const type = enumOf("login", "bind", "safe_bind");
  const dtoken = optionalField(text(100));
  /** The login through WeChat or QQ, with the phone's model. */
  const outside = {
    v: optionalField(number),
    type: enumOf("login", "bind"),
    manufacturer: optionalField(text(100)),
    model: optionalField(text(100)),
    dtoken,
  };
  return {
    "account/sendVerifyCode": { mobile: text(20), type },
    "account/login": {
      v: optionalField(number),
      mobile: text(20),
      type,
      code: text(20),
      token: optionalField(text(100)),
      dtoken,
    },
    /** `token`: from the mobile operator. */
    "account/onekeylogin": { token: text(5000), type: optionalField(enumOf("bind")), dtoken },
    "account/wechatLogin": { ...outside, code: text(1000) },
    /** `t`: the token from QQ. `o`: the user's id there. */
    "account/qqLogin": { ...outside, t: text(1000), o: text(200) },
    "account/profile": {
      name: text(200),
      sex: enumOf("1", "2"),
      birthday: text(50),
      icon: text(200),
      inviteCode: optionalField(text(50)),
    },
  } satisfies RequestSchema;
};

declare module "./requestSchema" {
  interface RequestFields extends RequestFieldsOf<typeof questions> {}
}

declare module "./replies" {
  interface Replies {
    /** The token to send back together with the code. */
    "account/sendVerifyCode": string;
    "account/login": LoginData | AccountFacts;
    "account/onekeylogin": LoginData | AccountFacts;
    "account/wechatLogin": LoginData | AccountFacts;
    "account/qqLogin": LoginData | AccountFacts;
    "account/profile": AccountFacts;
  }
  interface ReplyExtras {
    /** Sent with a refusal: the field that the user has to change. */
    "account/profile": { field?: "name" | "icon" | "inviteCode" };
  }
}
