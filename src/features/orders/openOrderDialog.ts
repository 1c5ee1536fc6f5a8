import type { Serial } from "../../../wire/requestSchema";
import type { SafePromise } from "../../toolkit/SafePromise";
import { stack } from "../../toolkit/stack";

interface Dialogs {
  "/orderEvaluate": { oid: Serial };
  "/orderRefund": { oid: Serial };
  "/orderRefundDecision": { oid: Serial };
}

/** Opens a dialog about an order, or waits for it if it is already open, because several places may ask for it. */
export function openOrderDialog<Name extends keyof Dialogs>(name: Name, args: Dialogs[Name]): SafePromise {
  const open = stack.entries.find((entry) => entry.name === name && (entry.args as Dialogs[Name]).oid === args.oid);
  return (open?.result ?? stack.push(name, args as never)) as SafePromise;
}
