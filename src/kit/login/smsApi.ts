import type { Questions } from "../../../wire/questions";
import { toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

export type PhoneUse = Questions["account/login"]["type"];

/** Gives the token that belongs to the code. */
export const sendVerifyCode = async (mobile: string, type: PhoneUse, signal: AbortSignal): Promise<string> =>
  toText(await ask("account/sendVerifyCode", { form: { mobile, type }, signal, optimize: true }));
