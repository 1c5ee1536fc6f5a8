import { toInt } from "../../base/read";
import { MethodChannel, PlatformException } from "../../device/channel";
import { errorText } from "./errorText";

const channel = new MethodChannel("rongcloud");

/** Replaces an engine's error by a text for the user, if there is one for its code. */
function inWords(error: unknown) {
  const text = error instanceof PlatformException && errorText(toInt(error.code));
  throw text ? new Error(text, { cause: error }) : error;
}

/** The messaging engine: the browser's own, or that of a phone app. */
export const engine = {
  knows: channel.has,
  ask: <Answer>(method: string, argument?: unknown) => channel.invokeMethod(method, argument).catch(inWords) as Promise<Answer>,
};
