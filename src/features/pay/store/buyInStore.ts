import { isOutcomeUnknown } from "../../../base/requests/XhrError";
import { PlatformException } from "../../../device/channel";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import type { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { Toast } from "../../../kit/dialogs/Toast";
import { appStoreBilling } from "./appStoreBilling";
import { PendingStorePurchases } from "./PendingStorePurchases";
import { R } from "./R";
import { finishPurchase, restorePurchases } from "./restorePurchases";
import { creditReceipt } from "./storeApi";

const known = [
  "E_UNKNOWN",
  "E_SERVICE_ERROR",
  "E_USER_ERROR",
  "E_ITEM_UNAVAILABLE",
  "E_REMOTE_ERROR",
  "E_NETWORK_ERROR",
] as const;

/** Errors after which nothing was sold. After others the store may have sold the product, or may do so later. */
const unsold: string[] = [...known, "E_USER_CANCELLED"];

/** Throws an error with a text for the user. The text is empty if he has cancelled, or if the error is unknown. */
function inWords(error: unknown): never {
  if (!(error instanceof PlatformException)) throw error;
  const code = known.find((code) => code === error.code);
  throw new Error(code && R.string(code));
}

/** Has a receipt credited. After a failure the store keeps it, and the next login tries again. */
async function redeem(receipt: string, wanted: PendingStorePurchases) {
  try {
    await creditReceipt(receipt);
  } catch (error) {
    throw isOutcomeUnknown(error) ? new Error(R.string("pay_would_delay_wait")) : error;
  }
  await finishPurchase(receipt, wanted);
}

/** Buys a product. True: the service has credited it. Credits earlier purchases first, and then sells nothing. */
export async function buyInStore(product: string, loading: DialogLoadingController, life: AbortSignal): Promise<boolean> {
  if (!product) throw new Error(R.string("product_id_empty"));
  if (!(await appStoreBilling.isOpen().catch(() => false))) throw new Error(R.string("sync_apple_data_failed_retry"));
  const wanted = new PendingStorePurchases();
  if (await appStoreBilling.shouldRestore().catch(inWords)) {
    loading.setLabel(R.string("recovering_buy"));
    const { isDone, products } = await restorePurchases();
    if (isDone) {
      // with several products waiting, it is unknown which one was credited
      const known = products ?? (new Set(wanted.before).size === 1 ? wanted.before : []);
      const isBought = known.includes(product);
      if (!isBought) Toast.show(R.string("bought_before"));
      return isBought;
    }
    if (wanted.before.length && wanted.among(await appStoreBilling.receipts()).length) {
      loading.close();
      // the waiting purchase may still be this buyer's
      if (!(await ConfirmDialog.show({ text: R.string("not_credited"), life }))) return false;
    }
    loading.show({ message: R.string("string_loading") });
  }
  await wanted.begin(product);
  const receipt = await appStoreBilling.buy(product).catch((error) => {
    if (error instanceof PlatformException && unsold.includes(error.code)) wanted.end(product);
    return inWords(error);
  });
  if (!receipt) return false; // a parent may approve the purchase later; otherwise the store has shown why it failed
  await wanted.pay(receipt, product);
  if (!wanted.isHere) return false; // credited at the next login of this account
  loading.setLabel(R.string("is_exchanging"));
  await redeem(receipt, wanted);
  return true;
}
