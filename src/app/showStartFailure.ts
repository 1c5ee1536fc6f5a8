import { R } from "./R";
import { StartNotice } from "./StartNotice";

/** Shown if something that the whole app needs, such as the browser's storage, did not open. */
export function showStartFailure(error: unknown) {
  reportError(error);
  StartNotice.show({
    picture: R.imagePath("failed.svg"),
    title: R.string("start_failed_title"),
    text: R.string("start_failed_text"),
    button: R.string("retry"),
    onTap: () => location.reload(),
  });
}
