/*
 * Runs a login under a waiting dialog, completes it with `finishLogin`, and then shows the success
 * text. A step that throws skips those after it, so a failed login shows no success.
 */
import { eventCenter } from "../../base/events";
import { reportStatistics } from "../../base/reports/reports";
import { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { Toast } from "../../kit/dialogs/Toast";
import { finishLogin } from "../../kit/login/finishLogin";
import { R } from "./R";

/** Switches to the account whose login `ask` returns. The back key cancels. */
export async function switchAccount(ask: () => Promise<unknown>, waiting: string, done: string) {
  const account = await new DialogLoadingController().showWhile(waiting, ask, { mayGiveUp: true });
  reportStatistics("verfiycode.succ");
  // Only the result "known" emits this event.
  if ((await finishLogin(account, R.string("setting_not_switched"))) === "known") eventCenter.emit("Profile.Complete");
  Toast.show(done);
  reportStatistics("login.succ");
}
