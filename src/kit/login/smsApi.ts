import type { RequestFields } from "../../../wire/requestSchema";
import { toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

export type SmsCodePurpose = RequestFields["account/login"]["type"];

/** Gives the token that belongs to the code. */
export const sendVerifyCode = async (mobile: string, type: SmsCodePurpose, signal: AbortSignal): Promise<string> =>
  toText(await ask("account/sendVerifyCode", { form: { mobile, type }, signal, optimize: true }));
