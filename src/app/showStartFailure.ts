import { R } from "./R";
import { StartNotice } from "./StartNotice";

/** Something that the whole app stands on did not open, such as the browser's storage. */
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
