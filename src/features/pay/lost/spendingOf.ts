import type { Purchase } from "../../../base/managers";
import type { Spending } from "../../../base/requests/requestJournal";
import { amountDue } from "../../../kit/pay/amountDue";

/** How the statement will list a purchase. */
export const spendingOf = (purchase: Purchase, isOutside: boolean): Spending => ({
  op: purchase.type === "recharge" ? "pay" : "consume",
  cents: amountDue(purchase),
  price: purchase.money,
  isEnvelope: purchase.type === "chat-package",
  isOutside,
});
