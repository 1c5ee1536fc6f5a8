/*
 * Checks the conditions for taking orders against freshly synced account data. A bar by the
 * administrator is looked at first, then the phone number and the identity check.
 */
import { clock } from "../../../base/clock";
import { getManager } from "../../../base/managers";
import { DataRepository } from "../../../base/session/DataRepository";
import { Session } from "../../../base/session/Session";
import { formatDate } from "../../../base/words/times";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { R } from "../R";

/** Whether this companion may take orders. If not, shows him the reason. */
export async function checkMayTakeOrders(): Promise<boolean> {
  // Must come first, because the checks below read these values from the session.
  await abortIfLeft(DataRepository.sync("orderservice", "mobile", "idcard"));
  const barredUntil = Session.service_forbidden;
  // A bar whose end has passed no longer counts.
  if (barredUntil > clock.unix) {
    Toast.show(R.string("blocked_by_the_administrator") + formatDate(barredUntil));
    return false;
  }
  if (Session.getInt("_mobile") > 0 && Session.getInt("_idcard") > 2) return true;
  const wants = await ConfirmDialog.show({ title: R.string("tips"), text: R.string("invite_condition") });
  if (wants) getManager("settings").openIdAuth();
  // Also false after a yes, since the identity page has just been opened and nothing is proved
  // yet.
  return false;
}
