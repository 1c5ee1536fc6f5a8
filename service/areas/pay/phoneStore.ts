import { nextId, persistentMap } from "../../world/kept";
import { type Bought, readReceipt, receiptFor } from "./receipts";

/** What was paid in the phone's store, until the app says that it was handed over. */
const unfinished = persistentMap<number, Bought & { device: string }>("storeTransactions");

/** Nobody pays again for what he has not got yet. */
export function sellInStore(device: string, uid: number, product: string): string {
  const waiting = [...unfinished.values()].find((bought) => bought.uid === uid && bought.product === product);
  if (waiting) return receiptFor(waiting);
  const bought = { id: nextId("storeTransaction"), uid, product, device };
  unfinished.set(bought.id, bought);
  return receiptFor(bought);
}

/** One text for all of them, with a space between two: stores know their customer, not the accounts that he uses in an app. */
export const receiptsOf = (device: string, uid: number) =>
  [...unfinished.values()]
    .filter((bought) => (bought.device ? bought.device === device : bought.uid === uid)) // iPhones had no name once
    .map(receiptFor)
    .join(" ");

export function finishInStore(receipts: string) {
  for (const receipt of receipts.split(" ")) unfinished.delete(readReceipt(receipt).id);
}
