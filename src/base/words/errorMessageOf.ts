import { MissingPluginException, PlatformException } from "../../device/channel";
import { isFailedDownload } from "../../toolkit/isFailedDownload";
import { R } from "../R";
import { XhrError } from "../requests/XhrError";

/** Whether an error is a fault in the code. `fetch` also throws a `TypeError` when there is no connection. */
const isFault = (error: unknown) =>
  error instanceof ReferenceError ||
  error instanceof SyntaxError ||
  error instanceof RangeError ||
  (error instanceof TypeError && !/fetch|load failed|connection/i.test(error.message));

/** The text in place of an error in technical English, such as a browser's; undefined for all others. */
function inPlaceOf(error: unknown): string | undefined {
  if (isFailedDownload(error)) return R.string("network_unavailable");
  if (error instanceof DOMException && error.name === "QuotaExceededError") return R.string("phone_full");
  const isEngines = error instanceof PlatformException && !(error instanceof MissingPluginException);
  if (isEngines || isFault(error)) return R.string("video_error_retry");
  const isBrowsers = error instanceof TypeError || error instanceof DOMException;
  return isBrowsers ? new XhrError("Unknown").message : undefined;
}

/** The text of an error for the user. */
export function errorMessageOf(error: unknown): string {
  const own = inPlaceOf(error);
  if (own) console.warn(error);
  return own ?? (error instanceof Error ? error.message : `${error}`);
}
