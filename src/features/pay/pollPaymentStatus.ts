import { when } from "mobx";
import { Util } from "../../base/phone/Util";
import { isRefusal } from "../../base/requests/XhrError";
import type { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { sleep } from "../../toolkit/timers";
import { isFinalRefusal } from "./isFinalRefusal";
import { askIfPaid } from "./payApi";
import { R } from "./R";
import { raceAndAbort } from "./raceAndAbort";
import { type Payment, type StatementMatch, untilPaymentEnded } from "./untilPaymentEnded";

/** Waits until the service reports the end of the payment, or for `patience` milliseconds. */
const news = (payment: Payment, patience: number, life: AbortSignal) =>
  raceAndAbort(
    life,
    (own) => sleep(patience, own),
    (own) => untilPaymentEnded(payment, own),
  );

/**
 * Asks the service a few times whether a payment is complete, as the payment app may report it late.
 * Some services refuse until then, so only the last refusal throws, or one that is `final`.
 */
export async function pollPaymentStatus(
  payment: Payment,
  loading: DialogLoadingController,
  life: AbortSignal,
): Promise<StatementMatch> {
  await when(() => Util.isAppActive, { signal: life }).catch(() => life.throwIfAborted());
  loading.show({ message: R.string("be_confirming") });
  for (let count = 1; !payment.id && count <= 3; count++) {
    const isBooked = await payment.isBooked?.();
    if (isBooked) return isBooked;
    await news(payment, 2000, life);
  }
  for (let count = 1; payment.id && count <= 3; count++) {
    try {
      if (await askIfPaid(payment.id, life)) return true;
      loading.setLabel(R.string("be_confirm", count));
    } catch (error) {
      life.throwIfAborted();
      if (isFinalRefusal(error) || (isRefusal(error) && count === 3)) throw error;
      loading.setLabel(R.string("network_error_retry"));
    }
    await news(payment, 2000, life);
  }
  return false;
}
