import { getManager } from "../../base/managers";
import { Toast } from "../../kit/Toast";
import { Im } from "../../link/im/Im";
import { leaveCall } from "./callApi";
import { R } from "./R";

/** Calls somebody out of a conversation. When its page closes before there is a channel, nobody is left to ring for. */
export async function openCall({ uid, life }: { uid: number; life: AbortSignal }) {
  const answer = await Im.sendVideoMessage("private", `${uid}`, false);
  if (typeof answer === "string") {
    if (!life.aborted) Toast.show(answer || R.string("chat_request_failed_retry"));
  } else if (life.aborted) leaveCall(answer.channelName, "Cancel");
  else await getManager("main").openPhoneScreen({ type: "private", targetId: uid, isActive: true, ...answer });
}
