import { when } from "mobx";
import type { Purchase } from "../../base/managers";
import { Util } from "../../base/phone/Util";
import { unsure } from "../../base/requests/unsure";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import type { Sure } from "../../toolkit/Sure";
import { sleep } from "../../toolkit/timers";
import { checkPayments } from "./checkPayments";
import { findSpent } from "./lost/spentApi";
import { openOrders } from "./openOrders";
import { R } from "./R";

/** Why the page has gone is read first. */
const patience = 4000;

/**
 * Tells what became of a payment whose page has gone while its user was in the payment app: a room may be closed meanwhile,
 * or shut to him.
 */
export function checkLeft(purchase: Purchase): Sure;
export async function checkLeft(purchase: Purchase) {
  const { uid } = Session;
  await when(() => Util.isAppActive);
  await sleep(patience);
  if (uid === Session.uid) await checkPayments();
  const last = unsure.find(openOrders.wishOf(purchase), uid);
  if (!last || uid !== Session.uid) return;
  const line = await findSpent(last, new AbortController().signal).catch(() => undefined);
  if (!line || line.isUnsure || uid !== Session.uid) return;
  unsure.settle(last.once);
  Toast.show(R.string("paid_meanwhile"));
}
