import { seatedNoticeText } from "../../../../wire/room";
import { Toast } from "../../../kit/dialogs/Toast";
import { R } from "../R";

/** What becomes of his voice. That somebody has seated him, which the service has just said, stays before it. */
export function tellOfVoice(key: Parameters<typeof R.string>[0]) {
  const text = R.string(key);
  if (!Toast.text?.includes(text)) Toast.show(Toast.text === seatedNoticeText ? `${seatedNoticeText}，${text}` : text);
}
