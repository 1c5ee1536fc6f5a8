import { getManager } from "../../base/managers";
import { Toast } from "../../kit/dialogs/Toast";
import { Im } from "../../link/im/Im";
import { stack } from "../../toolkit/stack";
import { leaveCall } from "./callApi";
import { R } from "./R";

interface Whom {
  uid: number;
  /** Of the conversation's page. When it closes before there is a channel, nobody is left to ring for. */
  life: AbortSignal;
}

let current: Promise<void> | undefined;

/** Calls somebody out of a conversation. A second tap means the same call. */
export function openCall(whom: Whom): Promise<void> {
  current ??= call(whom).finally(() => (current = undefined));
  return current;
}

async function call({ uid, life }: Whom) {
  const { top } = stack;
  const answer = await Im.sendVideoMessage("private", `${uid}`, false);
  if (typeof answer === "string") {
    if (!life.aborted) Toast.show(answer || R.string("chat_request_failed_retry"));
  } else if (life.aborted || stack.top !== top) leaveCall(answer.channelName, "Cancel");
  else await getManager("main").openPhoneScreen({ type: "private", targetId: uid, isActive: true, ...answer });
}
