import { clock } from "../../../base/clock";
import { Config, setting } from "../../../base/phone/Config";
import { md5 } from "../../../base/requests/md5";
import { Session } from "../../../base/session/Session";
import { appStorePaidAtKey } from "./appStorePaidAtKey";

const productsOf = (uid: number | "") => setting(`pay.iap.product:${uid}`, { of: "phone", secret: false });
const isAny = () => Config.keys.some((key) => key.startsWith(productsOf("")));
/**
 * The account and the product of a receipt. Emptied when the purchase is finished, as some stores keep its receipt for ever.
 */
const buyer = (receipt: string) => setting(`pay.iap.buyer:${md5(receipt)}`, { of: "phone", secret: false });
const readBuyer = (receipt: string) => Config.get(buyer(receipt))?.split(" ") ?? [];

/**
 * The products that an account waits for, each until it is credited. Stored, because the page may close before the phone's
 * store responds, and a parent may approve a purchase days later. The store knows nothing of our accounts.
 */
export class PendingStorePurchases {
  readonly #uid = Session.uid;
  readonly #key = productsOf(this.#uid);
  /** The products that already waited when this object was created, oldest first. */
  readonly before = this.#products;

  get #products() {
    return (Config.get(this.#key) ?? "").split(" ").filter(Boolean);
  }

  #write(products: string[]) {
    return products.length ? Config.set(this.#key, products.join(" ")) : Config.delete(this.#key);
  }

  /** Whether this account is still logged in. Its purchases do not concern the next account on this phone. */
  get isHere() {
    return Session.uid === this.#uid;
  }

  /**
   * Filters the receipts that may be for this account, because a service may credit any receipt to the account that sends it.
   * One without a known buyer is for an account that waits for a product, or for any account if none waits.
   */
  among(receipts: string[]): string[] {
    const mayWait = this.before.length > 0 || !isAny();
    return receipts.filter((receipt) => {
      const [uid] = readBuyer(receipt);
      return uid === undefined ? mayWait : uid === `${this.#uid}`;
    });
  }

  begin = (product: string) => this.#write([...this.#products, product]);

  /** Stores the buyer and the product of a receipt, once the store has sold it. */
  async pay(receipt: string, product: string) {
    await Config.set(buyer(receipt), `${this.#uid} ${product}`);
    await Config.set(appStorePaidAtKey, `${clock.now}`);
  }

  /** Removes a product that was not sold, or has been credited. The others may still be approved. */
  end(product: string | undefined) {
    const left = this.#products;
    const index = left.lastIndexOf(product ?? left[0] ?? "");
    if (index >= 0) left.splice(index, 1);
    this.#write(left);
    if (!isAny()) Config.delete(appStorePaidAtKey);
  }

  /** Removes a credited product. If it is unknown which one it was, removes the one that has waited longest. */
  credit = (receipt: string, [told]: string[] = []) => this.end(readBuyer(receipt)[1] ?? told);

  /** Forgets the buyer of a receipt that the store has finished. */
  close = (receipt: string) => void Config.set(buyer(receipt), "");
}
