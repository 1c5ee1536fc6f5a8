import { toInt } from "../../base/read";

/** Whether a coupon can be used now. Some are only for a new account's first payment, not for its balance. */
export const isCouponUsable = ({ only_newpay, state }: Record<string, unknown>) => toInt(only_newpay) <= 0 || toInt(state) > 0;
