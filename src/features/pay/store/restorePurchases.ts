import { Config } from "../../../base/phone/Config";
import { platform } from "../../../base/phone/platform";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import type { Sure } from "../../../toolkit/Sure";
import { PhoneStore } from "./PhoneStore";
import { paidAt } from "./paidAt";
import { R } from "./R";
import { creditAgain, type Restored, reportFailure } from "./storeApi";
import { Wanted } from "./Wanted";

/** Only after the service has credited it. Where this fails, the store offers the receipt again, which then brings nothing. */
export async function finishPurchase(receipt: string, wanted: Wanted, told?: string[]) {
  wanted.credit(receipt, told);
  await PhoneStore.finish(receipt).then(
    () => wanted.close(receipt),
    () => {},
  );
}

let running: Promise<Restored> | undefined;

/** Has the service credit what waits in the store. Whoever asks meanwhile gets the same answer. */
export function restorePurchases(): Promise<Restored> {
  running ??= creditWaiting().finally(() => {
    running = undefined;
  });
  return running;
}

/** One by one: the service refuses those of other accounts, which the store must keep for them. */
async function creditWaiting(): Promise<Restored> {
  const wanted = new Wanted();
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
  await running?.catch(() => {});
  return new Wanted().among(await PhoneStore.receipts()).length > 0;
}

export function restoreIAPQuiet(): Sure<boolean> {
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

/** For a start with somebody logged in. What a parent has allowed meanwhile waits in the store, and nobody else tells of it. */
export async function initIAP() {
  PhoneStore.onFailure((failure) => reportFailure(failure).catch(() => {}), new AbortController().signal).catch(reportError);
  if (Config.getInt(paidAt) > 0 || (await PhoneStore.shouldRestore().catch(() => false))) restoreIAPQuiet();
}
