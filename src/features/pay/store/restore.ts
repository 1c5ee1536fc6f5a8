import { Config } from "../../../base/phone/Config";
import { platform } from "../../../base/phone/platform";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import type { Sure } from "../../../toolkit/Sure";
import { PhoneStore } from "./PhoneStore";
import { paidAt } from "./paidAt";
import { R } from "./R";
import { creditAgain, type Restored, reportFailure } from "./storeApi";

/** Only after the service has credited it. */
export async function finish(receipts: string) {
  try {
    if (!(await PhoneStore.finish(receipts))) Config.delete(paidAt);
  } catch {
    // the store will offer the receipt again, which then brings nothing
  }
}

let running: Promise<Restored> | undefined;

/** Has the service credit what waits in the store. Whoever asks meanwhile gets the same answer. */
export function restore(): Promise<Restored> {
  running ??= creditWaiting().finally(() => {
    running = undefined;
  });
  return running;
}

async function creditWaiting(): Promise<Restored> {
  const receipts = await PhoneStore.receipts();
  if (!receipts) return { isDone: false, text: "" };
  const restored = await creditAgain(receipts);
  if (restored.isDone) await finish(receipts);
  return restored;
}

export async function canRestoreIAP() {
  if (platform !== "ios") return false;
  await running?.catch(() => {});
  return (await PhoneStore.receipts()) !== "";
}

export function restoreIAPQuiet(): Sure<boolean> {
  return restore().then(
    ({ isDone }) => isDone,
    () => false, // the next login tries again
  );
}

export async function restoreIAP() {
  const loading = new DialogLoadingController();
  loading.show({ message: R.string("string_loading") });
  try {
    Toast.show((await restore()).text);
  } catch (error) {
    showError(error);
  } finally {
    loading.close();
  }
}

/** For a start with somebody logged in. */
export function initIAP() {
  PhoneStore.onFailure((failure) => reportFailure(failure).catch(() => {}), new AbortController().signal).catch(reportError);
  if (Config.getInt(paidAt) > 0) restoreIAPQuiet();
}
