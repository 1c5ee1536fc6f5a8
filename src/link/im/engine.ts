import { toInt } from "../../base/read";
import { MethodChannel, PlatformException } from "../../device/channel";
import { errorText } from "./errorText";

const channel = new MethodChannel("rongcloud");

/** Its user reads our words for an engine's code, where we have some. */
function inWords(error: unknown) {
  const text = error instanceof PlatformException && errorText(toInt(error.code));
  throw text ? new Error(text, { cause: error }) : error;
}

/** The messaging engine: the browser's, or that of a phone app. */
export const engine = {
  knows: channel.has,
  ask: <Answer>(method: string, argument?: unknown) => channel.invokeMethod(method, argument).catch(inWords) as Promise<Answer>,
};
