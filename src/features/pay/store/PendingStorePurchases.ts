import { clock } from "../../../base/clock";
import { Config, setting } from "../../../base/phone/Config";
import { md5 } from "../../../base/requests/md5";
import { Session } from "../../../base/session/Session";
import { storePaidAtKey } from "./storePaidAtKey";

const productsOf = (uid: number | "") => setting(`pay.iap.product:${uid}`, { of: "phone", secret: false });
const isAny = () => Config.keys.some((key) => key.startsWith(productsOf("")));
/** Whom a receipt waits for, and what it is for. Nobody's once it is finished: some stores go on offering it for ever. */
const buyer = (receipt: string) => setting(`pay.iap.buyer:${md5(receipt)}`, { of: "phone", secret: false });
const readBuyer = (receipt: string) => Config.get(buyer(receipt))?.split(" ") ?? [];

/**
 * What an account wants in the phone's store, each until it is credited: its page may be gone before the store has answered, and a
 * parent may allow it days later. The store knows its own customer, and none of our accounts.
 */
export class PendingStorePurchases {
  readonly #uid = Session.uid;
  readonly #key = productsOf(this.#uid);
  /** What may wait still, the oldest first. */
  readonly before = this.#products;

  get #products() {
    return (Config.get(this.#key) ?? "").split(" ").filter(Boolean);
  }

  #write(products: string[]) {
    return products.length ? Config.set(this.#key, products.join(" ")) : Config.delete(this.#key);
  }

  /** Another account may have the phone by now, and then has no part in it. */
  get isHere() {
    return Session.uid === this.#uid;
  }

  /** Those that may wait for this account: a service may credit any to whoever sends it. What nobody has wanted here is of who asks for it. */
  among(receipts: string[]): string[] {
    const mayWait = this.before.length > 0 || !isAny();
    return receipts.filter((receipt) => {
      const [uid] = readBuyer(receipt);
      return uid === undefined ? mayWait : uid === `${this.#uid}`;
    });
  }

  begin = (product: string) => this.#write([...this.#products, product]);

  /** The store has sold it. */
  async pay(receipt: string, product: string) {
    await Config.set(buyer(receipt), `${this.#uid} ${product}`);
    await Config.set(storePaidAtKey, `${clock.now}`);
  }

  /** Nothing was sold, or it was credited. The others may still be allowed. */
  end(product: string | undefined) {
    const left = this.#products;
    const index = left.lastIndexOf(product ?? left[0] ?? "");
    if (index >= 0) left.splice(index, 1);
    this.#write(left);
    if (!isAny()) Config.delete(storePaidAtKey);
  }

  /** It was credited. Where neither this phone nor the service has told what it was, it counts as the one that has waited longest. */
  credit = (receipt: string, [told]: string[] = []) => this.end(readBuyer(receipt)[1] ?? told);

  /** The store has finished it. */
  close = (receipt: string) => void Config.set(buyer(receipt), "");
}
