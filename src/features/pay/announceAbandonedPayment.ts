import { when } from "mobx";
import type { Purchase } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { requestJournal } from "../../base/requests/requestJournal";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import type { SafePromise } from "../../toolkit/SafePromise";
import { sleep } from "../../toolkit/timers";
import { announceEarlierPayments } from "./announceEarlierPayments";
import { findStatementLine } from "./lost/spentApi";
import { pendingPayments } from "./pendingPayments";
import { R } from "./R";

/** The delay of the message in milliseconds, so that the user can first read why the page has closed. */
const patience = 4000;

/** Tells the user that a payment succeeded after its page had closed, for example because a room excluded him. */
export function announceAbandonedPayment(purchase: Purchase): SafePromise;
export async function announceAbandonedPayment(purchase: Purchase) {
  const { uid } = Session;
  await when(() => Util.isAppActive);
  await sleep(patience);
  if (uid === Session.uid) await announceEarlierPayments();
  const last = requestJournal.find(pendingPayments.wishOf(purchase), uid);
  if (!last || uid !== Session.uid) return;
  const line = await findStatementLine(last, new AbortController().signal).catch(() => undefined);
  if (!line || line.isUnsure || uid !== Session.uid) return;
  requestJournal.settle(last.once);
  Toast.show(R.string("paid_meanwhile"));
}
