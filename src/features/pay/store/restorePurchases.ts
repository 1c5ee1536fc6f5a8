import { Config } from "../../../base/phone/Config";
import { platform } from "../../../base/phone/platform";
import { loginLife } from "../../../base/session/loginLife";
import { Session } from "../../../base/session/Session";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { PendingStorePurchases } from "./PendingStorePurchases";
import { PhoneStore } from "./PhoneStore";
import { R } from "./R";
import { creditAgain, type Restored, reportFailure } from "./storeApi";
import { storePaidAtKey } from "./storePaidAtKey";

/** Finishes a receipt that is credited. If that fails, the store offers it again, which has no effect. */
export async function finishPurchase(receipt: string, wanted: PendingStorePurchases, told?: string[]) {
  wanted.credit(receipt, told);
  await PhoneStore.finish(receipt).then(
    () => wanted.close(receipt),
    () => {},
  );
}

/** The running requests by account, or else the next account on this phone would get the result of this one. */
const running = new Map<number, Promise<Restored>>();

/** Has the service credit what waits in the store. Callers during a running request share its result. */
export function restorePurchases(): Promise<Restored> {
  const { uid } = Session;
  const restoring = running.get(uid) ?? creditWaiting().finally(() => running.delete(uid));
  running.set(uid, restoring);
  return restoring;
}

/** Sends one receipt after another: the service refuses those of other accounts, which the store has to keep. */
async function creditWaiting(): Promise<Restored> {
  const wanted = new PendingStorePurchases();
  const all: Restored = { isDone: false, text: "" };
  for (const receipt of wanted.among(await PhoneStore.receipts())) {
    if (!wanted.isHere) break;
    const { isDone, products, text } = await creditAgain(receipt);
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
  return new PendingStorePurchases().among(await PhoneStore.receipts()).length > 0;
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
  PhoneStore.onFailure((failure) => reportFailure(failure).catch(() => {}), life).catch(reportError);
}

/** Called after each login, and at a start with one, because the store does not tell that a parent has approved a purchase. */
export async function initIAP() {
  followFailures();
  if (Config.getInt(storePaidAtKey) > 0 || (await PhoneStore.shouldRestore().catch(() => false))) restoreIAPQuiet();
}
