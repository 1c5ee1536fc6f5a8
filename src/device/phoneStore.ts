import { PlatformException, registerNative } from "./channel";
import { createListeners } from "./createListeners";
import { visitApp } from "./visitApp";

interface Options {
  /** Of the page that plays the store. */
  address(): string;
  /** Whose purchase it is, on which phone. */
  buyer(): { device: string; uid: string };
}

/** The phone's store. It remembers what was paid until the app says that it was handed over, whatever becomes of this page. */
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
      /** Whether something that was bought on this phone was not finished. */
      shouldRestore: async () => (await ask("/receipts")) !== "",
      /** With a space between two; empty without any. This store forgets what was finished. */
      getReceiptData: () => ask("/receipts"),
      async buyProductWithoutFinish(product: string) {
        let data: { receipt?: string; code?: string; message?: string } | undefined;
        await visitApp(placeOf("", product), {
          onAway() {}, // its sheet lies over the app, which stays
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
