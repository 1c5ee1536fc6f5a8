import type { Serial } from "../../../wire/requestSchema";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import type { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { endPaymentOrder } from "./payApi";
import { pendingPayments } from "./pendingPayments";
import { R } from "./R";

/** Closes earlier orders for the same purchase, or asks the user where that fails. Returns true if one of them is paid. */
export async function closeEarlierPayments(others: Serial[], loading: DialogLoadingController, life: AbortSignal) {
  for (const id of others) {
    const end = await endPaymentOrder(id, life);
    if (end === "paid") return true;
    if (end === "closed") continue;
    loading.close();
    const act = R.string("act_pay");
    const buttons = { negative: R.string("paid_enough"), positive: R.string("paid_again", act) };
    const isYes = await ConfirmDialog.show({ text: R.string("lost_unsure", act), ...buttons, life });
    life.throwIfAborted();
    if (!isYes) throw new Error(R.string("pay_would_delay_wait"));
    pendingPayments.forget(id);
    loading.show({ message: R.string("string_loading") });
  }
  return false;
}
