/*
 * Ends earlier orders one after another before a new payment. The first paid one stops the loop,
 * and the orders after it are left as they are.
 */
import type { Serial } from "../../../wire/questions";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import type { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { openOrders } from "./openOrders";
import { stopOrder } from "./payApi";
import { R } from "./R";

/** Closes earlier orders for the same purchase, or asks the user where that fails. True: one is paid. */
export async function endOthers(others: Serial[], loading: DialogLoadingController, life: AbortSignal) {
  for (const id of others) {
    const end = await stopOrder(id, life);
    if (end === "paid") return true;
    if (end === "closed") continue;
    loading.close();
    const act = R.string("act_pay");
    const buttons = { negative: R.string("paid_enough"), positive: R.string("paid_again", act) };
    const isYes = await ConfirmDialog.show({ text: R.string("lost_unsure", act), ...buttons, life });
    // If the page has gone, this throws before the missing yes can pass for the user's refusal.
    life.throwIfAborted();
    if (!isYes) throw new Error(R.string("pay_would_delay_wait"));
    // The user accepts that he may pay twice, so this order no longer counts as open.
    openOrders.forget(id);
    loading.show({ message: R.string("string_loading") });
  }
  return false;
}
