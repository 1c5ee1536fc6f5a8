import { fromJson, toBool, toText } from "../base/read";
import { type ChannelCall, MethodChannel, type MethodName, PlatformException } from "../device/channel";

type Name = "com.zolt.phone.auth";
const channel = new MethodChannel("com.zolt.phone.auth");

/** Calls a method. Returns undefined if the operator refuses, so that the caller can offer another login. */
async function orNothing<Method extends MethodName<Name>>(...call: ChannelCall<Name, Method>): Promise<string | undefined> {
  try {
    return toText(await channel.invokeMethod(...call));
  } catch (error) {
    if (!(error instanceof PlatformException)) throw error;
    console.warn(`${call[0]}: ${error.message}`);
    return undefined;
  }
}

/** Login with this phone's number, after one tap on the operator's own page. */
export const PhoneAuth = {
  /** Whether this phone supports the login with its own number. */
  init: async () => toBool(await channel.invokeMethod("init")),
  preLogin: (overdueTime = 5) => orNothing("preLogin", overdueTime),

  /** `resultCode`: what the user chose. `token`: for the service alone, so never log it. */
  async getLoginToken(): Promise<Record<string, unknown> | undefined> {
    const text = await orNothing("getLoginToken");
    if (text === undefined) return undefined;
    const answer = fromJson(text);
    if (typeof answer !== "object" || answer === null || Array.isArray(answer))
      throw new Error("The operator's answer is no map");
    return answer as Record<string, unknown>;
  },
};
