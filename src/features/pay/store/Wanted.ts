import { clock } from "../../../base/clock";
import { Config, setting } from "../../../base/phone/Config";
import { md5 } from "../../../base/requests/md5";
import { Session } from "../../../base/session/Session";
import { paidAt } from "./paidAt";

const prefix = "pay.iap.product:";
const isAny = () => Config.keys.some((key) => key.startsWith(prefix));
/** The account that a receipt waits for. Nobody's once it is finished: some stores go on offering it for ever. */
const buyer = (receipt: string) => setting(`pay.iap.buyer:${md5(receipt)}`, { of: "phone", secret: false });

/**
 * What an account wants in the phone's store, until it is credited: its page may be gone before the store has answered, and a parent
 * may allow it days later. The store knows its own customer, and none of our accounts.
 */
export class Wanted {
  readonly #uid = Session.uid;
  readonly #key = setting(`${prefix}${this.#uid}`, { of: "phone", secret: false });
  /** The last one, which may wait still. */
  readonly before = Config.get(this.#key);

  /** Another account may have the phone by now, and then has no part in it. */
  get isHere() {
    return Session.uid === this.#uid;
  }

  /** Those that may wait for this account: a service may credit any to whoever sends it. What nobody has wanted here is of who asks for it. */
  among(receipts: string[]): string[] {
    const mayWait = this.before !== undefined || !isAny();
    return receipts.filter((receipt) => {
      const uid = Config.get(buyer(receipt));
      return uid === undefined ? mayWait : uid === `${this.#uid}`;
    });
  }

  begin = (product: string) => Config.set(this.#key, product);

  /** The store has sold it. */
  async pay(receipt: string) {
    await Config.set(buyer(receipt), `${this.#uid}`);
    await Config.set(paidAt, `${clock.now}`);
  }

  /** Nothing was sold. */
  takeBack() {
    if (this.before === undefined) Config.delete(this.#key);
    else Config.set(this.#key, this.before);
  }

  /** It was credited. */
  end() {
    Config.delete(this.#key);
    if (!isAny()) Config.delete(paidAt);
  }

  /** The store has finished it. */
  close = (receipt: string) => void Config.set(buyer(receipt), "");
}
