import { loginWays, type AccountChoice as SentAccount } from "../../../../wire/settings";
import { oneOf, toInt, toItems, toObject, toText } from "../../../base/read";
import { ask, askReply } from "../../../base/requests/ask";
import { Session } from "../../../base/session/Session";
import { confirmPhoneBinding, type PhoneBindingType } from "../../../kit/login/phoneBindingApi";

interface Answer {
  mobile: string;
  code: string;
}

/** Returns the token that allows to change the present number. */
export async function verifyPhoneNumber(answer: Answer, type: PhoneBindingType): Promise<string> {
  return toText(toObject(await ask("account/setvalidcode", { form: { ...answer, token: "", type } })).token);
}

export const changeNumber = (answer: Answer, type: PhoneBindingType, token: string) =>
  confirmPhoneBinding(type, answer.mobile, ask("account/setvalidbind", { form: { ...answer, token, type } }));

/** Binds the number, and returns the account, as `bindSafeNumber` does. */
export const bindNumber = (answer: Answer) =>
  confirmPhoneBinding("bind", answer.mobile, ask("account/login", { form: { ...answer, type: "bind" } }));

export const bindSafeNumber = (answer: Answer, token: string) =>
  confirmPhoneBinding(
    "safe_bind",
    answer.mobile,
    ask("account/login", { query: { v: 1 }, form: { ...answer, type: "safe_bind", token, dtoken: Session.dtoken } }),
  );

export interface SafeAccount {
  uid: number;
  name: string;
  icon: string;
  platform: SentAccount["platform"] | undefined;
  /** The owner's name on this platform, or his phone number. */
  nickname: string;
  isOnline: boolean;
  seen: string;
}

/** Loads the accounts of a safe number, and the token to log in to one of them. */
export async function loadSafeAccounts(answer: Answer, signal: AbortSignal) {
  const { data, token } = await askReply("account/safelogin", { form: { ...answer }, signal });
  const accounts = toItems(data, ({ uid, name, icon, platform, nickname, mobile, online, online_diff }): SafeAccount => {
    const app = oneOf(loginWays, platform) ?? (mobile === undefined ? undefined : "phone");
    return {
      uid: toInt(uid),
      name: toText(name),
      icon: toText(icon),
      platform: app,
      nickname: app === "phone" ? toText(mobile) : toText(nickname) || toText(name),
      isOnline: toInt(online) > 0,
      seen: toText(online_diff),
    };
  });
  return { accounts, token: toText(token) };
}

/** Returns the login of one of these accounts, by the list's token or by the code itself. */
export const logInBySafeNumber = (mobile: string, uid: number, proof: { token: string } | { code: string }) =>
  ask("account/safelogin", { form: { mobile, uid, dtoken: Session.dtoken, ...proof } });
