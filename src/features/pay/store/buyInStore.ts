import type { Purchase } from "../../../base/managers";
import { Config } from "../../../base/phone/Config";
import { isLost } from "../../../base/requests/XhrError";
import { PlatformException } from "../../../device/channel";
import type { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { Toast } from "../../../kit/dialogs/Toast";
import { PhoneStore } from "./PhoneStore";
import { paidAt, paidFor } from "./paidAt";
import { R } from "./R";
import { finish, restore } from "./restore";
import { credit } from "./storeApi";

const known = [
  "E_UNKNOWN",
  "E_SERVICE_ERROR",
  "E_USER_ERROR",
  "E_ITEM_UNAVAILABLE",
  "E_REMOTE_ERROR",
  "E_NETWORK_ERROR",
] as const;

/** Whoever cancelled needs no text. */
function inWords(error: unknown): never {
  if (!(error instanceof PlatformException)) throw error;
  const code = known.find((code) => code === error.code);
  throw new Error(code && R.string(code));
}

/** The store keeps what was paid and not credited, so that the next login can make up for it. */
async function redeem(receipt: string, purchase: Purchase) {
  try {
    await credit(receipt, purchase);
  } catch (error) {
    throw isLost(error) ? new Error(R.string("pay_would_delay_wait")) : error;
  }
  await finish(receipt);
}

/** True: the service has credited the purchase's product. What was bought before comes first, and then nothing is sold. */
export async function buyInStore(purchase: Purchase, loading: DialogLoadingController): Promise<boolean> {
  const { productId: product = "" } = purchase;
  if (!product) throw new Error(R.string("product_id_empty"));
  if (!(await PhoneStore.isOpen().catch(() => false))) throw new Error(R.string("sync_apple_data_failed_retry"));
  if (await PhoneStore.shouldRestore().catch(inWords)) {
    loading.setLabel(R.string("recovering_buy"));
    const last = Config.get(paidFor(), product);
    const { isDone, products = [last], text } = await restore();
    const isBought = isDone && products.includes(product);
    if (!isBought) Toast.show(isDone ? R.string("bought_before") : text);
    return isBought;
  }
  await Config.set(paidFor(), product);
  const receipt = await PhoneStore.buy(product).catch(inWords);
  if (!receipt) return false; // nothing was bought, and the store's own sheet has said why
  await Config.set(paidAt, `${Date.now()}`);
  loading.setLabel(R.string("is_exchanging"));
  await redeem(receipt, purchase);
  return true;
}
