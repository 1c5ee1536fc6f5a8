import type { Serial } from "../../../../wire/requestSchema";
import type { Purchase } from "../../../base/managers";

/** The payment of an order. `accountType` 1 also uses the money that can only be spent on orders. */
export const orderPurchase = ({ id, money }: { id: Serial; money: number }, isGiven: boolean): Purchase => ({
  type: isGiven ? "order-send" : "order",
  money,
  params: { id, order_account: 1, target_account: "order" },
  about: undefined,
  accountType: 1,
});
