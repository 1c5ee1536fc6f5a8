import { MissingPluginException, PlatformException } from "../../device/channel";
import { R } from "../R";
import { XhrError } from "../requests/XhrError";

/** The text in place of an error in technical English, such as a browser's; undefined for all others. */
function inPlaceOf(error: unknown): string | undefined {
  if (error instanceof TypeError || error instanceof DOMException) return new XhrError("Unknown").message;
  const isEngines = error instanceof PlatformException && !(error instanceof MissingPluginException);
  return isEngines ? R.string("video_error_retry") : undefined;
}

/** The text of an error for the user. */
export function errorMessageOf(error: unknown): string {
  const own = inPlaceOf(error);
  if (own) console.warn(error);
  return own ?? (error instanceof Error ? error.message : `${error}`);
}
