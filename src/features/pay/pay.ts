import type { Serial } from "../../../wire/requestSchema";
import { eventCenter } from "../../base/events";
import { getManager, type Purchase } from "../../base/managers";
import { isOutcomeUnknown, isRefusal } from "../../base/requests/XhrError";
import { DataRepository } from "../../base/session/DataRepository";
import { priceText } from "../../base/words/figures";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { showError, Toast } from "../../kit/dialogs/Toast";
import { amountDue } from "../../kit/pay/amountDue";
import { paymentAppVisit } from "../../link/paymentAppVisit";
import { anySignal } from "../../toolkit/anySignal";
import { JsTimer } from "../../toolkit/timers";
import { announceAbandonedPayment } from "./announceAbandonedPayment";
import { choosePayWay } from "./choosePayWay";
import { closeEarlierPayments } from "./closeEarlierPayments";
import { isFinalRefusal } from "./isFinalRefusal";
import { confirmRepeat, type RepeatChoice } from "./lost/confirmRepeat";
import { findLostPayments, findUnsurePayment, payByBalance } from "./payApi";
import { payWithApp } from "./payWithApp";
import { pendingPayments } from "./pendingPayments";
import { pollPaymentStatus } from "./pollPaymentStatus";
import { R } from "./R";
import { buyInStore } from "./store/buyInStore";

/** Stops waiting for the payment in a payment app. Only one can be confirmed at a time, so a new one replaces it. */
let outside = new AbortController();
eventCenter.addPermanentListener("event.logout", () => outside.abort()); // the payment does not concern the next account

async function payFromBalance(purchase: Purchase, earlier: Serial[], loading: DialogLoadingController, life: AbortSignal) {
  if (await closeEarlierPayments(earlier, loading, life)) return true;
  const { isPaid, id, isEarlier } = await payByBalance(purchase); // not aborted with the page: the money may be taken anyway
  if (!isPaid && !(await pollPaymentStatus({ id }, loading, life))) throw new Error(R.string("pay_would_delay_wait"));
  return isEarlier;
}

/** Asks whether the user wants to pay a second time, or only tried again because of an error. */
function wantsAnother(purchase: Purchase) {
  const due = amountDue(purchase);
  const text = R.string("paid_before", due > 0 ? priceText(due) : "");
  return ConfirmDialog.show({ text, negative: R.string("paid_enough"), positive: R.string("paid_again", R.string("act_pay")) });
}

/** Asks the user about lost requests for the same purchase, and whether he wants another one. */
async function askBefore(purchase: Purchase, life: AbortSignal): Promise<RepeatChoice | undefined> {
  for (const last of findLostPayments(purchase)) {
    const wanted = await confirmRepeat(last, life);
    if (wanted === "done" || wanted === "no") return wanted;
  }
  return undefined;
}

/**
 * Lets the user choose how to pay, and pays. True: paid. After a refusal the user has read why.
 * A payment that was left, for another one or because `life` has ended, may still go through, but is no longer awaited.
 */
export async function pay(wish: Purchase, life: AbortSignal): Promise<boolean> {
  const { way, orChoose, ...purchase } = wish;
  const loading = new DialogLoadingController();
  // read before the user chooses, because payments that end meanwhile are removed
  const earlier = pendingPayments.all(pendingPayments.wishOf(purchase));
  try {
    const wanted = await askBefore(purchase, life);
    if (wanted) return wanted === "done";
    const chosen = way ?? (findUnsurePayment(purchase) ? "available" : await choosePayWay(purchase));
    if (!chosen || life.aborted) return false;
    if (chosen === "available" && purchase.notFromBalance) {
      Toast.show(purchase.notFromBalance);
      return false;
    }
    if (chosen !== "available" && getManager("settings").isJuvenilesModeActive()) {
      Toast.show(R.string("recharge_minor")); // youth mode allows no new money, whatever it is for
      return false;
    }
    if (chosen === "iap-recharge") {
      getManager("settings").openBalanceScreen();
      return false;
    }
    // no loading dialog for a game role, because its purchase also starts without a tap when the time to choose runs out
    if (purchase.type !== "wolf-role") loading.show({ message: R.string("string_loading") });
    if (chosen === "iap") return await buyInStore(purchase.productId ?? "", loading, life);
    outside.abort();
    outside = new AbortController();
    const own = anySignal(life, outside.signal);
    const isEarlier =
      chosen === "available"
        ? await payFromBalance(purchase, earlier, loading, own)
        : await paymentAppVisit.showWhile(() => payWithApp(chosen, purchase, earlier, loading, own));
    if (isEarlier && purchase.about !== undefined && !life.aborted) {
      loading.close();
      if (await wantsAnother(purchase)) return pay(wish, life);
    }
    return true;
  } catch (error) {
    showError(isRefusal(error) && !error.message ? new Error(R.string("failed_retry")) : error);
    // the service may still take the money, so the balance that open sheets show is loaded again later
    if (isOutcomeUnknown(error)) JsTimer.setTimeout(() => DataRepository.sync("money"), 5000);
    if (life.aborted) announceAbandonedPayment(purchase);
    if (!orChoose || life.aborted || !isRefusal(error) || isFinalRefusal(error)) return false;
  } finally {
    loading.close();
  }
  return pay(purchase, life);
}
