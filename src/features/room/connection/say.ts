import { Toast } from "../../../kit/dialogs/Toast";
import { R } from "../R";

/** What the service has just said itself stays there. */
export function say(key: Parameters<typeof R.string>[0]) {
  const text = R.string(key);
  if (!Toast.text?.includes(text)) Toast.show(text);
}
