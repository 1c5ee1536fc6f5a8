import { Config, setting } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { paidAt } from "./paidAt";

const prefix = "pay.iap.product:";
const isAny = () => Config.keys.some((key) => key.startsWith(prefix));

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

  /** Whether what waits in the store may be this account's. What nobody has wanted here is of who asks for it. */
  get mayWait() {
    return this.before !== undefined || !isAny();
  }

  begin = (product: string) => Config.set(this.#key, product);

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
}
