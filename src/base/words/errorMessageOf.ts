import { MissingPluginException, PlatformException } from "../../device/channel";
import { R } from "../R";
import { XhrError } from "../requests/XhrError";

/** Browsers tell of a broken line, or of what they do not allow, in their own English; so do a phone's engines. */
function inPlaceOf(error: unknown): string | undefined {
  if (error instanceof TypeError || error instanceof DOMException) return new XhrError("Unknown").message;
  const isEngines = error instanceof PlatformException && !(error instanceof MissingPluginException);
  return isEngines ? R.string("video_error_retry") : undefined;
}

/** What a failure says to its user. */
export function errorMessageOf(error: unknown): string {
  const own = inPlaceOf(error);
  if (own) console.warn(error);
  return own ?? (error instanceof Error ? error.message : `${error}`);
}
