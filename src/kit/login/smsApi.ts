import type { RequestFields } from "../../../wire/requestSchema";
import { toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

export type SmsCodePurpose = RequestFields["account/login"]["type"];

/** Sends a code by text message, and returns the token that belongs to it. */
export const sendVerifyCode = async (mobile: string, type: SmsCodePurpose, signal: AbortSignal): Promise<string> =>
  toText(await ask("account/sendVerifyCode", { form: { mobile, type }, signal, optimize: true }));
