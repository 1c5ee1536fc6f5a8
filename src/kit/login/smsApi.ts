import { toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** What a phone number is asked for: to log in, as the account's own, or as the one that leads to all of a person's accounts. */
export type PhoneUse = "login" | "bind" | "safe_bind";

/** Gives the token that belongs to the code. */
export const sendVerifyCode = async (mobile: string, type: PhoneUse, signal: AbortSignal): Promise<string> =>
  toText(await ask("account/sendVerifyCode", { form: { mobile, type }, signal, optimize: true }));
