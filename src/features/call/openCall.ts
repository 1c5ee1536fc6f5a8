import { getManager } from "../../base/managers";
import { Toast } from "../../kit/dialogs/Toast";
import { Im } from "../../link/im/Im";
import { noteIgnoredTap } from "../../toolkit/noteIgnoredTap";
import { preloadScreen } from "../../toolkit/PageStack";
import { watchIfUserStays } from "../../toolkit/watchIfUserStays";
import { leaveCall } from "./callApi";
import { R } from "./R";

/** The calls that are being opened, by the called person's uid. The function tells whether the user still waits. */
const wishes = new Map<number, () => boolean>();

/** Calls a person from a conversation. A second tap means the same call, and leaving the page cancels it. */
export async function openCall(uid: number): Promise<void> {
  const isAsked = wishes.has(uid);
  wishes.set(uid, watchIfUserStays());
  if (isAsked) return noteIgnoredTap("this person is already being called");
  const isThere = () => !!wishes.get(uid)?.();
  const page = preloadScreen("/phone");
  const answer = await Im.sendVideoMessage("private", `${uid}`, false, isThere);
  if (typeof answer === "object") await page; // going back while the page loads would leave the other phone ringing
  const isWanted = isThere();
  wishes.delete(uid);
  if (typeof answer === "string") {
    if (isWanted) Toast.show(answer || R.string("chat_request_failed_retry"));
  } else if (!isWanted) {
    noteIgnoredTap("the user has gone on before the call began");
    leaveCall(answer.channelName, "Cancel");
  } else await getManager("main").openPhoneScreen({ type: "private", targetId: uid, isActive: true, ...answer });
}
