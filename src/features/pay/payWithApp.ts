import type { Serial } from "../../../wire/requestSchema";
import { clock } from "../../base/clock";
import type { Purchase } from "../../base/managers";
import { requestJournal } from "../../base/requests/requestJournal";
import { isRefusal } from "../../base/requests/XhrError";
import { Session } from "../../base/session/Session";
import { errorMessageOf } from "../../base/words/errorMessageOf";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import type { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { PayWebview } from "../../link/PayWebview";
import { waitForAppReturn } from "../../link/waitForAppReturn";
import { keepUserActivation } from "../../toolkit/keepUserActivation";
import { stack } from "../../toolkit/stack";
import { closeEarlierPayments } from "./closeEarlierPayments";
import { spendingOf } from "./lost/spendingOf";
import { findStatementLine } from "./lost/spentApi";
import { openPaymentApp, type PaymentAppArgs, PaymentPageError } from "./openPaymentApp";
import { endPaymentOrder, requestPaymentToken } from "./payApi";
import { pendingPayments } from "./pendingPayments";
import { pollPaymentStatus } from "./pollPaymentStatus";
import { R } from "./R";
import { raceAndAbort } from "./raceAndAbort";
import { type Payment, type StatementMatch, untilPaymentEnded, watchForPaymentId } from "./untilPaymentEnded";

/** What to do about an unpaid order. "news": check it again, because the payment may have ended. */
type Wish = "again" | "give up" | "news";

/** Asks what to do about an unpaid order. The dialog closes by itself when the payment may have ended. */
async function askWhatNow(question: { title?: string; text: string }, payment: Payment, life: AbortSignal): Promise<Wish> {
  const buttons = { negative: R.string("h5_abandon"), positive: R.string("try_again") };
  const answer = ConfirmDialog.show({ ...question, ...buttons, isBarrierDismissible: false });
  const dialog = stack.top;
  const news = (wait: Promise<void>) => wait.then((): Wish => "news");
  try {
    return await raceAndAbort(
      life,
      () => answer.then((isAgain) => (isAgain ? "again" : "give up")),
      (own) => news(untilPaymentEnded(payment, own)),
      (own) => news(waitForAppReturn(own)),
    );
  } finally {
    dialog?.close();
  }
}

/**
 * Pays with a payment app. Resolves once the service has the money, or throws the reason why it never will.
 * True: an earlier order was paid already, and nothing new was bought. A service that sends the order's id with the token
 * returns the same order for the same purchase until it is paid, so that nothing is paid twice.
 */
export async function payWithApp(
  way: string,
  purchase: Purchase,
  earlier: Serial[],
  loading: DialogLoadingController,
  life: AbortSignal,
) {
  const wish = pendingPayments.wishOf(purchase);
  let order = earlier.at(-1) ?? "";
  let isEarlier = true;
  /** Whether the user may still pay in a payment app that this or an earlier try has opened. */
  let isShown = order !== "";
  /** The journal entry of an order without an id: after a restart only the statement can tell whether it was paid. */
  const nameless = { once: "", uid: Session.uid };
  const spent = spendingOf(purchase, true);
  const begin = async () => {
    const opened = await requestPaymentToken(way, purchase, order, life);
    if (!opened.token) return { ...opened, isPaid: false };
    const others = earlier.splice(0).filter((id) => id !== opened.id); // removed, or else "再试一次" would ask about them again
    return { ...opened, isPaid: await closeEarlierPayments(others, loading, life) };
  };
  try {
    for (;;) {
      loading.show({ message: R.string("string_loading") });
      const { token, id, isPaid } = await keepUserActivation(begin());
      if (isPaid) return true;
      if (!token && !id) throw new Error(R.string("pay_invalid_token"));
      order = id;
      // not awaited, or else the tap's user activation could expire before the payment page opens
      if (id) pendingPayments.keep(wish, id);
      if (token) isEarlier = false;
      const begun = { wish, at: clock.now, from: clock.nowAtLeast, spent };
      const isBooked = () =>
        findStatementLine(begun, life).then(
          (line): StatementMatch => (line?.isUnsure ? "perhaps" : !!line),
          () => undefined,
        );
      const payment: Payment = { id, isKept: id !== "", isBooked };
      const isAlone = !requestJournal.besides(wish).some(({ done, spent }) => !done && spent?.isOutside);
      if (isAlone) watchForPaymentId(payment, life); // with several open payments, only the statement tells which one has ended
      const onOpened = () => {
        loading.close();
        isShown = true;
        if (!id) nameless.once ||= requestJournal.begin(wish, nameless.uid, spent);
      };
      const next = token ? await visit({ token, way, payment, onOpened }, loading, life) : "news";
      payment.isShown = isShown;
      if (!(await settle(payment, next, loading, life))) continue;
      if (nameless.once) requestJournal.settle(nameless.once, nameless.uid);
      return isEarlier;
    }
  } catch (error) {
    if (!isRefusal(error)) requestJournal.lose(nameless.once);
    else if (nameless.once) requestJournal.forget(nameless.once, nameless.uid);
    throw error;
  } finally {
    if (!life.aborted) PayWebview.close().catch(reportError); // a user who has left the page may still be paying
  }
}

async function visit(order: PaymentAppArgs, loading: DialogLoadingController, life: AbortSignal): Promise<Wish> {
  for (;;) {
    try {
      await openPaymentApp(order, life);
      return "news";
    } catch (error) {
      life.throwIfAborted();
      loading.close();
      const wish = await askWhatNow(
        { title: R.string("something_went_wrong"), text: errorMessageOf(error) },
        order.payment,
        life,
      );
      // opens the window directly from this tap: after a request for a new token, a browser might block it again
      if (wish !== "again" || !(error instanceof PaymentPageError)) return wish;
    }
  }
}

/** Whether a sum in the statement is this payment. Asks the user if it may as well be another open one. */
const isOurs = async (isPaid: StatementMatch, life: AbortSignal) =>
  isPaid === "perhaps"
    ? ConfirmDialog.show({ text: R.string("pay_whose"), negative: R.string("pay_other"), positive: R.string("pay_this"), life })
    : isPaid;

/** Closes a payment that the user gives up. Returns whether it is paid; undefined: it may still be. */
async function giveUp({ id, isBooked, isShown }: Payment, life: AbortSignal): Promise<StatementMatch> {
  const unpaid = isShown ? undefined : false;
  if (!id) return (await isBooked?.()) || unpaid;
  const end = await endPaymentOrder(id, life);
  return end === "open" ? unpaid : end === "paid";
}

/** Waits for the end of a payment. True: paid. False: the user wants to try again. */
async function settle(payment: Payment, first: Wish, loading: DialogLoadingController, life: AbortSignal): Promise<boolean> {
  for (let wish = first; ; ) {
    if (wish === "again") return false;
    if (wish === "give up") {
      const isPaid = await giveUp(payment, life);
      if (await isOurs(isPaid, life)) return true;
      throw new Error(R.string(isPaid === false ? "has_cancel" : "pay_would_delay_wait"));
    }
    const isPaid = await pollPaymentStatus(payment, loading, life);
    loading.close();
    if (await isOurs(isPaid, life)) return true;
    wish = await askWhatNow({ text: R.string("pay_would_delay_wait") }, payment, life);
    // another token would create a second order here, although the first one may be paid already
    if (!payment.isKept && wish === "again") wish = "news";
  }
}
