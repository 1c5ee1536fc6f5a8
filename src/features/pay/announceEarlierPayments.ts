import { Session } from "../../base/session/Session";
import { showError, Toast } from "../../kit/dialogs/Toast";
import { isFinalRefusal } from "./isFinalRefusal";
import { askIfPaid } from "./payApi";
import { pendingPayments } from "./pendingPayments";
import { R } from "./R";

/** Tells the user about payments that an earlier page has left open. */
export async function announceEarlierPayments() {
  const { uid } = Session;
  for (const id of pendingPayments.ids) {
    if (Session.uid !== uid) return; // the payments do not concern the next account
    try {
      if (await askIfPaid(id)) Toast.show(R.string("paid_meanwhile"));
    } catch (error) {
      if (isFinalRefusal(error)) showError(error);
    }
  }
}
