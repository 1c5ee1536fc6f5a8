import { seatedNoticeText } from "../../../../wire/room";
import { Toast } from "../../../kit/dialogs/Toast";
import { R } from "../R";

/** Tells the user about his microphone, after the notice that he was seated if that is shown. */
export function showMicrophoneNotice(key: Parameters<typeof R.string>[0]) {
  const text = R.string(key);
  if (!Toast.text?.includes(text)) Toast.show(Toast.text === seatedNoticeText ? `${seatedNoticeText}，${text}` : text);
}
