import { isRefusal } from "../../../base/requests/XhrError";
import { R } from "../R";

/** Throws an error with a text for the user. After a failed connection it tells him to try again. */
export function throwRefundError(error: unknown): never {
  throw new Error(R.string(isRefusal(error) ? "operation_failed" : "refund_operation_failed_retry"));
}
