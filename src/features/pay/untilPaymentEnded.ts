import type { Push } from "../../../wire/pushes";
import type { Serial } from "../../../wire/requestSchema";
import { eventCenter } from "../../base/events";
import { toObject, toSerial } from "../../base/read";
import { PayWebview } from "../../link/PayWebview";
import { isPaymentOver } from "./payApi";

/** Whether the statement lists a payment. "perhaps": the sum may belong to another open payment. Undefined: not loaded. */
export type StatementMatch = boolean | "perhaps" | undefined;

/** A payment in a payment app. Some services tell its `id` only when it has ended: empty until then. */
export interface Payment {
  id: Serial;
  /** Whether the id came with the token: a request for another token then returns the same order. */
  isKept?: boolean;
  /** Whether a payment app has shown it, so that it can be paid until the service closes it. */
  isShown?: boolean;
  /** Whether the statement lists it. The message about its end may be lost while another app is in front. */
  isBooked?(): Promise<StatementMatch>;
}

const onEnd = (listener: (id: Serial) => void, life: AbortSignal) => {
  const read = ({ name, data }: Push) => name === "pay.complete" && listener(toSerial(toObject(data).pid));
  eventCenter.addListener("Websocket.Event.Message", read, life);
};

/** Takes a missing id from the message about the end of the payment. Ignores messages about earlier payments. */
export const watchForPaymentId = (payment: Payment, life: AbortSignal) =>
  onEnd((id) => {
    if (!payment.id && !isPaymentOver(id)) payment.id = id;
  }, life);

/** Waits for the message that a payment has ended, and closes its page. The message does not tell whether it was paid. */
export async function untilPaymentEnded(payment: Payment, life: AbortSignal) {
  await new Promise<void>((done) => onEnd((id) => id && id === payment.id && done(), life));
  PayWebview.close().catch(reportError);
}
