import type { Push } from "../../../wire/pushes";
import type { Serial } from "../../../wire/requestSchema";
import { eventCenter } from "../../base/events";
import { toObject, toSerial } from "../../base/read";
import { PayWebview } from "../../link/PayWebview";
import { isPaymentOver } from "./payApi";

/** "perhaps": the statement has such a sum, which may as well be another payment's that was left open. Undefined: it cannot be read. */
export type StatementMatch = boolean | "perhaps" | undefined;

/** With another app. Some services tell its number only when it has ended: none until then. */
export interface Payment {
  id: Serial;
  /** Its number came with the token: whoever asks for another one gets the same order. */
  isKept?: boolean;
  /** Whether the statement has it: the news of its end may be lost, as phones cut the line while another app is in front. */
  isBooked?(): Promise<StatementMatch>;
}

const onEnd = (listener: (id: Serial) => void, life: AbortSignal) => {
  const read = ({ name, data }: Push) => name === "pay.complete" && listener(toSerial(toObject(data).pid));
  eventCenter.addListener("Websocket.Event.Message", read, life);
};

/** For as long as the payment lasts. The end of one that is over may be told again, and means none that came after it. */
export const learnNumber = (payment: Payment, life: AbortSignal) =>
  onEnd((id) => {
    if (!payment.id && !isPaymentOver(id)) payment.id = id;
  }, life);

/** The service says that a payment has ended. How, it only tells whoever asks. Its page closes, which brings the user back to ours. */
export async function untilPaymentEnded(payment: Payment, life: AbortSignal) {
  await new Promise<void>((done) => onEnd((id) => id && id === payment.id && done(), life));
  PayWebview.close().catch(reportError);
}
