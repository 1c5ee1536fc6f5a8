import type { Serial } from "../../../../wire/requestSchema";
import type { Purchase } from "../../../base/managers";

/** An order may also be paid out of what can be spent on orders alone. */
export const orderPurchase = ({ id, money }: { id: Serial; money: number }, isGiven: boolean): Purchase => ({
  type: isGiven ? "order-send" : "order",
  money,
  params: { id, order_account: 1, target_account: "order" },
  about: undefined,
  accountType: 1,
});
