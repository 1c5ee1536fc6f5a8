import { toInt } from "../../base/read";
import { type ChannelCall, type ChannelResult, MethodChannel, type MethodName, PlatformException } from "../../device/channel";
import { textOfSendError } from "./textOfSendError";

export type Method = MethodName<"rongcloud">;
/** A method with its argument. */
export type EngineCall<Name extends Method> = ChannelCall<"rongcloud", Name>;
const channel = new MethodChannel("rongcloud");

/** Replaces an engine's error by a text for the user, if there is one for its code. */
function inWords(error: unknown): never {
  const text = error instanceof PlatformException && textOfSendError(toInt(error.code));
  throw text ? new Error(text, { cause: error }) : error;
}

/** The messaging engine: the browser's own, or that of a phone app. */
export const engine = {
  knows: channel.has,
  ask: <Name extends Method>(...call: EngineCall<Name>): ChannelResult<"rongcloud", Name> =>
    channel.invokeMethod(...call).catch(inWords),
};
