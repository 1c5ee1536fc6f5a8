import type { Purchase } from "../../base/managers";
import { toInt } from "../../base/read";

/** What is left to pay, in whole cents: the service takes off what the coupon is worth that a purchase names. */
export const amountDue = ({ money, due, params = {} }: Purchase) => due ?? Math.max(0, money - toInt(params.duction_money));
