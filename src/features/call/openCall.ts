import { getManager } from "../../base/managers";
import { Toast } from "../../kit/dialogs/Toast";
import { Im } from "../../link/im/Im";
import { placeNow } from "../../toolkit/placeNow";
import { leaveCall } from "./callApi";
import { R } from "./R";

let current: Promise<void> | undefined;

/** Calls somebody out of a conversation. A second tap means the same call, and whoever goes on meanwhile does not want it any more. */
export function openCall(uid: number): Promise<void> {
  current ??= call(uid).finally(() => (current = undefined));
  return current;
}

async function call(uid: number) {
  const isThere = placeNow();
  const answer = await Im.sendVideoMessage("private", `${uid}`, false);
  if (typeof answer === "string") {
    if (isThere()) Toast.show(answer || R.string("chat_request_failed_retry"));
  } else if (!isThere()) leaveCall(answer.channelName, "Cancel");
  else await getManager("main").openPhoneScreen({ type: "private", targetId: uid, isActive: true, ...answer });
}
