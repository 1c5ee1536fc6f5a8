import { toInt } from "../../base/read";
import { type Call, MethodChannel, type MethodName, PlatformException, type Result } from "../../device/channel";
import { errorText } from "./errorText";

export type Method = MethodName<"rongcloud">;
/** A method with its argument. */
export type EngineCall<Name extends Method> = Call<"rongcloud", Name>;
const channel = new MethodChannel("rongcloud");

/** Replaces an engine's error by a text for the user, if there is one for its code. */
function inWords(error: unknown): never {
  const text = error instanceof PlatformException && errorText(toInt(error.code));
  throw text ? new Error(text, { cause: error }) : error;
}

/** The messaging engine: the browser's own, or that of a phone app. */
export const engine = {
  knows: channel.has,
  ask: <Name extends Method>(...call: EngineCall<Name>): Result<"rongcloud", Name> =>
    channel.invokeMethod(...call).catch(inWords),
};
