import { fromJson, toBool, toText } from "../base/read";
import { MethodChannel, PlatformException } from "../device/channel";

const channel = new MethodChannel("com.zolt.phone.auth");

/** An operator who refuses is no failure of ours: the caller goes another way. */
async function orNothing(method: string, argument?: unknown): Promise<string | undefined> {
  try {
    return toText(await channel.invokeMethod(method, argument));
  } catch (error) {
    if (!(error instanceof PlatformException)) throw error;
    console.warn(`${method}: ${error.message}`);
    return undefined;
  }
}

/** Login with the number of this phone, after one tap on the operator's own page. */
export const PhoneAuth = {
  /** Whether this phone can do it. */
  init: async () => toBool(await channel.invokeMethod("init")),
  preLogin: (overdueTime = 5) => orNothing("preLogin", overdueTime),

  /** `resultCode` tells what the user chose; `token` is for the service alone, so nobody logs it. */
  async getLoginToken(): Promise<Record<string, unknown> | undefined> {
    const text = await orNothing("getLoginToken");
    if (text === undefined) return undefined;
    const answer = fromJson(text);
    if (typeof answer !== "object" || answer === null || Array.isArray(answer))
      throw new Error("The operator's answer is no map");
    return answer as Record<string, unknown>;
  },
};
