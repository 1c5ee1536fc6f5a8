import { isOutcomeUnknown } from "../../../base/requests/XhrError";
import { PlatformException } from "../../../device/channel";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import type { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { Toast } from "../../../kit/dialogs/Toast";
import { PendingStorePurchases } from "./PendingStorePurchases";
import { PhoneStore } from "./PhoneStore";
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

/** Failures without a sale. After others the store may have sold, or may do so later. */
const unsold: string[] = [...known, "E_USER_CANCELLED"];

/** Whoever cancelled needs no text. */
function inWords(error: unknown): never {
  if (!(error instanceof PlatformException)) throw error;
  const code = known.find((code) => code === error.code);
  throw new Error(code && R.string(code));
}

/** The store keeps what was paid and not credited, so that the next login can make up for it. */
async function redeem(receipt: string, wanted: PendingStorePurchases) {
  try {
    await creditReceipt(receipt);
  } catch (error) {
    throw isOutcomeUnknown(error) ? new Error(R.string("pay_would_delay_wait")) : error;
  }
  await finishPurchase(receipt, wanted);
}

/** True: the service has credited the product. What this account bought before comes first, and then nothing is sold. */
export async function buyInStore(product: string, loading: DialogLoadingController, life: AbortSignal): Promise<boolean> {
  if (!product) throw new Error(R.string("product_id_empty"));
  if (!(await PhoneStore.isOpen().catch(() => false))) throw new Error(R.string("sync_apple_data_failed_retry"));
  const wanted = new PendingStorePurchases();
  if (await PhoneStore.shouldRestore().catch(inWords)) {
    loading.setLabel(R.string("recovering_buy"));
    const { isDone, products } = await restorePurchases();
    if (isDone) {
      const known = products ?? (new Set(wanted.before).size === 1 ? wanted.before : []); // of several, nobody tells which it was
      const isBought = known.includes(product);
      if (!isBought) Toast.show(R.string("bought_before"));
      return isBought;
    }
    if (wanted.before.length && wanted.among(await PhoneStore.receipts()).length) {
      loading.close();
      if (!(await ConfirmDialog.show({ text: R.string("not_credited"), life }))) return false; // what waits may still be his
    }
    loading.show({ message: R.string("string_loading") });
  }
  await wanted.begin(product);
  const receipt = await PhoneStore.buy(product).catch((error) => {
    if (error instanceof PlatformException && unsold.includes(error.code)) wanted.end(product);
    return inWords(error);
  });
  if (!receipt) return false; // a parent may allow it later; else the store's own sheet has said why
  await wanted.pay(receipt, product);
  if (!wanted.isHere) return false; // the next login of this account has it credited
  loading.setLabel(R.string("is_exchanging"));
  await redeem(receipt, wanted);
  return true;
}
