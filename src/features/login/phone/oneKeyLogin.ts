/*
 * Asks `PhoneAuth` for a login token and, depending on the answer, logs in with it, opens the page
 * for typing a number, or stops because the user has cancelled. One loading dialog serves both
 * waits, first for the token and then for the login request. The outcomes are reported under
 * "onekey".
 */
import { getManager } from "../../../base/managers";
import { DataReporter } from "../../../base/reports/DataReporter";
import { reportStatistics } from "../../../base/reports/reports";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { finishLogin } from "../../../kit/login/finishLogin";
import { PhoneAuth } from "../../../link/PhoneAuth";
import { readMobileOperatorLogin } from "../../../link/readMobileOperatorLogin";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { loginByOneKey } from "../loginApi";
import { R } from "../R";

const report = (status: string, code?: string) => DataReporter.login("onekey", status, code);
const typeNumber = () => getManager("login").openPhoneLogin({ title: "" });

/** Logs in with the number of the phone's SIM card. If that is not possible, the user types his number. */
export function oneKeyLogin(): SafePromise;
export async function oneKeyLogin() {
  const loading = new DialogLoadingController();
  loading.show();
  // A rejection becomes undefined and takes the same way as an empty answer: report "err", then
  // let the user type.
  const answer = await PhoneAuth.getLoginToken().catch(() => undefined);
  loading.close();
  if (!answer) {
    report("err");
    return void typeNumber();
  }
  report("show");
  const { code, choice, token } = readMobileOperatorLogin(answer);
  // The operator's code is reported only without a choice, next to the status "err". A choice is
  // reported by its own name alone.
  report(choice ?? "err", choice ? undefined : code);
  // A login that fails with a token shows its error and does not open the page for the number.
  if (choice === "token") await logIn(token, loading).catch((error) => showError(error, R.string("login_failed")));
  else if (choice !== "cancel") typeNumber();
}

async function logIn(token: string, loading: DialogLoadingController) {
  const account = await loading.showWhile(R.string("login_logining"), () => loginByOneKey(token), { mayGiveUp: true });
  const who = await finishLogin(account, R.string("login_failed"));
  report("succ");
  if (who === "known") Toast.show(R.string("login_succ"));
  reportStatistics("login.succ");
}
