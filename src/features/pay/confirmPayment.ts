import { when } from "mobx";
import { Util } from "../../base/phone/Util";
import { isRefusal } from "../../base/requests/XhrError";
import type { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { sleep } from "../../toolkit/timers";
import { firstOf } from "./firstOf";
import { isFinal } from "./isFinal";
import { isPaid } from "./payApi";
import { type Booked, type Payment, paymentEnded } from "./paymentEnded";
import { R } from "./R";

/** Until the service says that the payment has ended, or for so long. */
const news = (payment: Payment, patience: number, life: AbortSignal) =>
  firstOf(
    life,
    (own) => sleep(patience, own),
    (own) => paymentEnded(payment, own),
  );

/**
 * Asks the service a few times whether it is paid: the payment app may tell it later than us. Some services refuse to know of it
 * until then, so only the last refusal throws, or one that is `final`.
 */
export async function confirmPayment(payment: Payment, loading: DialogLoadingController, life: AbortSignal): Promise<Booked> {
  await when(() => Util.isAppActive, { signal: life }).catch(() => life.throwIfAborted());
  loading.show({ message: R.string("be_confirming") });
  for (let count = 1; !payment.id && count <= 3; count++) {
    const isBooked = await payment.isBooked?.();
    if (isBooked) return isBooked;
    await news(payment, 2000, life);
  }
  for (let count = 1; payment.id && count <= 3; count++) {
    try {
      if (await isPaid(payment.id, life)) return true;
      loading.setLabel(R.string("be_confirm", count));
    } catch (error) {
      life.throwIfAborted();
      if (isFinal(error) || (isRefusal(error) && count === 3)) throw error;
      loading.setLabel(R.string("network_error_retry"));
    }
    await news(payment, 2000, life);
  }
  return false;
}
