import { isRefusal } from "../../base/requests/XhrError";
import { showError, Toast } from "../../kit/dialogs/Toast";
import { openOrders } from "./openOrders";
import { isPaid } from "./payApi";
import { R } from "./R";

/** Tells its user what became of the orders that our last page has left open. */
export async function checkPayments() {
  for (const id of openOrders.ids) {
    try {
      if (await isPaid(id)) Toast.show(R.string("paid_meanwhile"));
    } catch (error) {
      if (isRefusal(error)) showError(error);
    }
  }
}
