import { Config } from "../../../base/phone/Config";
import { platform } from "../../../base/phone/platform";
import { loginLife } from "../../../base/session/loginLife";
import { Session } from "../../../base/session/Session";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { appStoreBilling } from "./appStoreBilling";
import { appStorePaidAtKey } from "./appStorePaidAtKey";
import { PendingStorePurchases } from "./PendingStorePurchases";
import { R } from "./R";
import { creditWaitingReceipt, type RestoreResult, reportStoreFailure } from "./storeApi";

/** Finishes a receipt that is credited. If that fails, the store offers it again, which has no effect. */
export async function finishPurchase(receipt: string, wanted: PendingStorePurchases, told?: string[]) {
  wanted.credit(receipt, told);
  await appStoreBilling.finish(receipt).then(
    () => wanted.close(receipt),
    () => {},
  );
}

/** The running requests by account, or else the next account on this phone would get the result of this one. */
const running = new Map<number, Promise<RestoreResult>>();

/** Has the service credit what waits in the store. Callers during a running request share its result. */
export function restorePurchases(): Promise<RestoreResult> {
  const { uid } = Session;
  const restoring = running.get(uid) ?? creditWaiting().finally(() => running.delete(uid));
  running.set(uid, restoring);
  return restoring;
}

/** Sends one receipt after another: the service refuses those of other accounts, which the store has to keep. */
async function creditWaiting(): Promise<RestoreResult> {
  const wanted = new PendingStorePurchases();
  const all: RestoreResult = { isDone: false, text: "" };
  for (const receipt of wanted.among(await appStoreBilling.receipts())) {
    if (!wanted.isHere) break;
    const { isDone, products, text } = await creditWaitingReceipt(receipt);
    if (isDone) await finishPurchase(receipt, wanted, products);
    if (isDone || !all.isDone) all.text = text;
    if (products) all.products = [...(all.products ?? []), ...products];
    all.isDone ||= isDone;
  }
  return all;
}

export async function canRestoreIAP() {
  if (platform !== "ios") return false;
  await running.get(Session.uid)?.catch(() => {});
  return new PendingStorePurchases().among(await appStoreBilling.receipts()).length > 0;
}

export function restoreIAPQuiet(): SafePromise<boolean> {
  return restorePurchases().then(
    ({ isDone }) => isDone,
    () => false, // the next login tries again
  );
}

export async function restoreIAP() {
  const loading = new DialogLoadingController();
  loading.show({ message: R.string("string_loading") });
  try {
    Toast.show((await restorePurchases()).text);
  } catch (error) {
    showError(error);
  } finally {
    loading.close();
  }
}

let followed: AbortSignal | undefined;

/** Reports failures of the store. Listens once per login, however often it is called. */
function followFailures() {
  const life = loginLife();
  if (life === followed) return;
  followed = life;
  appStoreBilling.onFailure((failure) => reportStoreFailure(failure).catch(() => {}), life).catch(reportError);
}

/** Called after each login, and at a start with one, because the store does not tell that a parent has approved a purchase. */
export async function initIAP() {
  followFailures();
  if (Config.getInt(appStorePaidAtKey) > 0 || (await appStoreBilling.shouldRestore().catch(() => false))) restoreIAPQuiet();
}
