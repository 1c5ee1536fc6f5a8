import type { SignupField } from "../../../wire/login";
import { ask } from "../../base/requests/ask";
import { Session } from "../../base/session/Session";
import type { SmsCodePurpose } from "../../kit/login/smsApi";

/** Logs in with the code from a text message. Returns the account, as all these logins do. */
export const loginByCode = (form: { mobile: string; type: SmsCodePurpose; code: string; token: string }, signal: AbortSignal) =>
  ask("account/login", { query: { v: 1 }, form: { ...form, dtoken: Session.dtoken }, signal, optimize: true });

export const loginByOneKey = (token: string) => ask("account/onekeylogin", { form: { token, dtoken: Session.dtoken } });

interface Visit {
  type: "login" | "bind";
  manufacturer: string;
  model: string;
}

/** Logs in, or binds, with the permission that another app has granted. */
export type ProviderLoginRequest = (visit: Visit, signal: AbortSignal) => Promise<unknown>;

export const wechatLoginRequest =
  (code: string): ProviderLoginRequest =>
  (visit, signal) =>
    ask("account/wechatLogin", { query: { v: 1, code }, form: { ...visit, dtoken: Session.dtoken }, signal });

export const qqLoginRequest =
  (token: string, openid: string): ProviderLoginRequest =>
  (visit, signal) =>
    ask("account/qqLogin", { query: { v: 1, t: token, o: openid }, form: { ...visit, dtoken: Session.dtoken }, signal });

export interface SignUpProfile {
  /** A path in the service's storage. */
  icon: string;
  nickName: string;
  inviteCode: string;
  /** 1 is a man, 2 a woman. */
  sex: "1" | "2";
  /** The input of later steps, kept for a user who goes back. */
  told: { sex?: SignUpProfile["sex"]; birthday?: string; refused?: SignupField | undefined };
}

export const saveProfile = ({ nickName, sex, icon, inviteCode }: SignUpProfile, birthday: string, signal: AbortSignal) =>
  ask("account/profile", { form: { name: nickName, sex, birthday, icon, inviteCode }, signal, optimize: true });

export const saveInterests = (cids: number[], signal: AbortSignal) =>
  ask("profile/chooseInterest", { form: { cids: JSON.stringify(cids) }, signal });
