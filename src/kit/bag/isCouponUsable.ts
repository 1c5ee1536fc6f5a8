import { toInt } from "../../base/read";

/** Some coupons go with the first payment of a new account alone, and so with nothing that its balance pays. */
export const isCouponUsable = ({ only_newpay, state }: Record<string, unknown>) => toInt(only_newpay) <= 0 || toInt(state) > 0;
