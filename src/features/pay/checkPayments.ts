import { Session } from "../../base/session/Session";
import { showError, Toast } from "../../kit/dialogs/Toast";
import { isFinal } from "./isFinal";
import { openOrders } from "./openOrders";
import { isPaid } from "./payApi";
import { R } from "./R";

/** Tells its user what became of the orders that our last page has left open. */
export async function checkPayments() {
  const { uid } = Session;
  for (const id of openOrders.ids) {
    if (Session.uid !== uid) return; // they are nothing to whoever came next
    try {
      if (await isPaid(id)) Toast.show(R.string("paid_meanwhile"));
    } catch (error) {
      if (isFinal(error)) showError(error);
    }
  }
}
