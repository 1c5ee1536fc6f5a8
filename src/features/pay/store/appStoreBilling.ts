import { toBool, toList, toObject, toText } from "../../../base/read";
import { EventChannel, MethodChannel } from "../../../device/channel";

const channel = new MethodChannel("phone.store");
const events = new EventChannel("phone.store");

const amounts = [1, 2, 8, 12, 30, 50, 100];
const products = [
  ...amounts.map((id) => `com.qo.vrk.iap.${id}`),
  ...amounts.map((id) => `com.qo.vrk.coin.${id}`),
  "com.qo.vrk.vip.1",
];

/** The phone's app store. Keeps a purchase until the app has finished it. */
export const appStoreBilling = {
  isOpen: async () => toList(await channel.invokeMethod("getProducts", products)).length > 0,
  /** Whether an unfinished purchase waits, which has to be credited before another one. */
  shouldRestore: async () => toBool(await channel.invokeMethod("shouldRestore")),
  /** The receipts of all purchases, for whichever account. Some stores keep them for ever. */
  receipts: async () =>
    toText(await channel.invokeMethod("getReceiptData"))
      .split(" ")
      .filter(Boolean),
  /** Returns the receipt. */
  async buy(product: string) {
    const item = await channel.invokeMethod("buyProductWithoutFinish", product);
    return toText(toObject(item).transactionReceipt) || toText(item); // older phone apps return the receipt alone
  },
  finish: (receipt: string) => channel.invokeMethod("finishTransactions", receipt),
  onFailure: (listener: (failure: { code: string; message: string }) => void, life: AbortSignal) =>
    events.listen((event) => {
      const { type, data } = toObject(event);
      if (type !== "TransactionFailed" || !data) return;
      const { code, message } = toObject(data);
      listener({ code: toText(code) || "0", message: toText(message) });
    }, life),
};
