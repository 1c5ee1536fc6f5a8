import { nextId, persistentMap } from "../../world/kept";
import { parseReceipt, receiptFor, type StorePurchase } from "./receipts";

/** Purchases in the phone's store that the app has not finished yet. */
const unfinished = persistentMap<number, StorePurchase & { device: string }>("storeTransactions");

/** Sells a product and returns its receipt. An unfinished purchase of the same product is not paid again. */
export function sellInStore(device: string, uid: number, product: string): string {
  const waiting = [...unfinished.values()].find((bought) => bought.uid === uid && bought.product === product);
  if (waiting) return receiptFor(waiting);
  const bought = { id: nextId("storeTransaction"), uid, product, device };
  unfinished.set(bought.id, bought);
  return receiptFor(bought);
}

/** The receipts of a device's unfinished purchases, separated by spaces. A store knows the device, not the accounts in an app. */
export const receiptsOf = (device: string, uid: number) =>
  [...unfinished.values()]
    .filter((bought) => (bought.device ? bought.device === device : bought.uid === uid)) // older purchases have no device
    .map(receiptFor)
    .join(" ");

export function finishInStore(receipts: string) {
  for (const receipt of receipts.split(" ")) unfinished.delete(parseReceipt(receipt).id);
}
