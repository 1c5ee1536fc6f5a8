import { isStartSettled } from "../../../wire/orderSteps";
import { priceText } from "../../base/words/figures";
import { ConfirmDialog } from "../dialogs/ConfirmDialog";
import type { Order } from "./Order";
import { updateOrderState } from "./ordersApi";
import { R } from "./R";

/**
 * Completes an order and pays its companion. If he has not begun yet, the buyer has to confirm. Returns whether the order is
 * complete.
 */
export async function finishOrder({ id, state, isPaid, money }: Pick<Order, "id" | "state" | "isPaid" | "money">) {
  const isEarly = isPaid && money > 0 && !isStartSettled(state);
  if (isEarly && !(await ConfirmDialog.show({ text: R.string("finish_early", priceText(money)) }))) return false;
  return (await updateOrderState(id, "service_complete")) === "service_complete";
}
