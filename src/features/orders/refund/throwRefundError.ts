import { isRefusal } from "../../../base/requests/XhrError";
import { R } from "../R";

/** A refusal has other words than a line that broke: then another try may help. */
export function throwRefundError(error: unknown): never {
  throw new Error(R.string(isRefusal(error) ? "operation_failed" : "refund_operation_failed_retry"));
}
