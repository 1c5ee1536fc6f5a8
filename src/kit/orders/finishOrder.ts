import { hasBegun } from "../../../wire/orderSteps";
import { priceText } from "../../base/words/figures";
import { ConfirmDialog } from "../dialogs/ConfirmDialog";
import type { Order } from "./Order";
import { updateOrderState } from "./ordersApi";
import { R } from "./R";

/** Its companion gets the money. Before the service has begun that is hardly meant: the user is asked first. */
export async function finishOrder({ id, state, isPaid, money }: Pick<Order, "id" | "state" | "isPaid" | "money">) {
  const isEarly = isPaid && money > 0 && !hasBegun(state);
  if (isEarly && !(await ConfirmDialog.show({ text: R.string("finish_early", priceText(money)) }))) return;
  await updateOrderState(id, "service_complete");
}
