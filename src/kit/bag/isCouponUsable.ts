import { toInt } from "../../base/read";

/** Whether a coupon can be used with the balance. Some need the account's first payment before. */
export const isCouponUsable = ({ only_newpay, state }: Record<string, unknown>) => toInt(only_newpay) <= 0 || toInt(state) > 0;
