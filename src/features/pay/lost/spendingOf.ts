import type { Purchase } from "../../../base/managers";
import type { Spending } from "../../../base/requests/unsure";
import { dueOf } from "../../../kit/pay/dueOf";

/** How the statement tells of what is bought. */
export const spendingOf = (purchase: Purchase, isOutside: boolean): Spending => ({
  op: purchase.type === "recharge" ? "pay" : "consume",
  cents: dueOf(purchase),
  price: purchase.money,
  isEnvelope: purchase.type === "chat-package",
  isOutside,
});
