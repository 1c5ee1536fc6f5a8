import type { Serial } from "../../../wire/questions";
import type { Purchase } from "../../base/managers";
import { Config, setting } from "../../base/phone/Config";
import { fromJson, toMap, toSerial } from "../../base/read";
import { named } from "../../base/requests/named";
import { unsure } from "../../base/requests/unsure";
import { Session } from "../../base/session/Session";

const ordersOf = (uid: number) => setting(`pay.orders:${uid}`, { of: "phone", secret: false });

const most = 20;
const key = () => ordersOf(Session.uid);
const read = () => Object.entries(toMap(fromJson(Config.get(key())))).map(([wish, id]) => [wish, toSerial(id)] as const);
const write = (orders: (readonly [wish: string, id: Serial])[]) =>
  Config.set(key(), JSON.stringify(Object.fromEntries(orders.slice(-most))));

/**
 * Orders whose end nobody has seen, by what they buy. They outlive our page, which a phone may drop while the payment app is in
 * front: without them the same purchase would be paid twice.
 */
export const openOrders = {
  get ids() {
    return read().map(([, id]) => id);
  },
  wishOf: (purchase: Purchase) => unsure.nameOf(purchase.about ?? named`${JSON.stringify(purchase)}`),
  /** Orders for the same purchase, the newest last. */
  all: (wish: string) => read().flatMap(([one, id]) => (unsure.isSame(one, wish) ? id : [])),
  keep: (wish: string, id: Serial) => write([...read().filter(([one]) => one !== wish), [wish, id]]),
  forget(id: Serial) {
    const [orders, left] = [read(), read().filter(([, one]) => one !== id)];
    if (left.length < orders.length) write(left);
  },
};
