import { PlatformException, registerNative } from "./channel";
import { createListeners } from "./createListeners";
import { visitApp } from "./visitApp";

interface Options {
  /** The URL of the page that simulates the store. */
  address(): string;
  /** The buyer's account, and his phone. */
  buyer(): { device: string; uid: string };
}

/** Registers the phone's store. It remembers payments until the goods are delivered, even if this page closes. */
export function registerPhoneStore({ address, buyer }: Options) {
  const { tell, listen } = createListeners();
  const placeOf = (path: string, product = "") => `${address()}${path}?${new URLSearchParams({ ...buyer(), product })}`;

  async function ask(path: string, body?: string) {
    try {
      const answer = await fetch(placeOf(path), body === undefined ? {} : { method: "POST", body });
      return (await answer.json()).data;
    } catch {
      throw new PlatformException("E_NETWORK_ERROR");
    }
  }

  registerNative("phone.store", {
    methods: {
      getProducts: async (ids: string[]) => {
        const sold: string[] = await ask("/products");
        return ids.filter((id) => sold.includes(id));
      },
      /** Whether a purchase on this phone is unfinished. */
      shouldRestore: async () => (await ask("/receipts")) !== "",
      /** The unfinished receipts, separated by spaces. This store forgets finished ones. */
      getReceiptData: () => ask("/receipts"),
      async buyProductWithoutFinish(product: string) {
        let data: { receipt?: string; code?: string; message?: string } | undefined;
        await visitApp(placeOf("", product), {
          onAway() {}, // the store's sheet lies over the app, which stays visible
          handleMessage(answer) {
            data = (answer as { data?: typeof data }).data;
          },
        });
        if (data?.receipt) return { transactionReceipt: data.receipt };
        const { code = "E_USER_CANCELLED", message = "" } = data ?? {};
        if (code !== "E_USER_CANCELLED") tell({ type: "TransactionFailed", data: { code, message } });
        throw new PlatformException(code, message);
      },
      finishTransactions: (receipts: string) => ask("/finish", receipts),
    },
    listen,
  });
}
