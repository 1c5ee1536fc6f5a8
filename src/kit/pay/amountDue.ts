import type { Purchase } from "../../base/managers";
import { toInt } from "../../base/read";

/** What is left to pay for a purchase, in whole cents: the price less the coupon, which the service subtracts as well. */
export const amountDue = ({ money, due, params }: Purchase) =>
  due ?? Math.max(0, money - ("duction_money" in params ? toInt(params.duction_money) : 0));
