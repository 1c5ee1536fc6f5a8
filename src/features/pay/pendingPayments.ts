import type { Serial } from "../../../wire/requestSchema";
import type { Purchase } from "../../base/managers";
import { Config, setting } from "../../base/phone/Config";
import { fromJson, toObject, toSerial } from "../../base/read";
import { requestJournal } from "../../base/requests/requestJournal";
import { requestName } from "../../base/requests/requestName";
import { Session } from "../../base/session/Session";

const ordersOf = (uid: number) => setting(`pay.orders:${uid}`, { of: "phone", secret: false });

const maxOrders = 20;
const key = () => ordersOf(Session.uid);
const read = () => Object.entries(toObject(fromJson(Config.get(key())))).map(([wish, id]) => [wish, toSerial(id)] as const);
const write = (orders: (readonly [wish: string, id: Serial])[]) =>
  Config.set(key(), JSON.stringify(Object.fromEntries(orders.slice(-maxOrders))));

/**
 * Orders whose end is not known yet, by what they buy. Stored, because a phone may drop the page while the payment app
 * is in front, and the same purchase would then be paid twice.
 */
export const pendingPayments = {
  get ids() {
    return read().map(([, id]) => id);
  },
  wishOf: (purchase: Purchase) => requestJournal.nameOf(purchase.about ?? requestName`${JSON.stringify(purchase)}`),
  /** Orders for the same purchase, the newest last. */
  all: (wish: string) => read().flatMap(([one, id]) => (requestJournal.isSame(one, wish) ? id : [])),
  keep: (wish: string, id: Serial) => write([...read().filter(([one]) => one !== wish), [wish, id]]),
  forget(id: Serial) {
    const [orders, left] = [read(), read().filter(([, one]) => one !== id)];
    if (left.length < orders.length) write(left);
  },
};
