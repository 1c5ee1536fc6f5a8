import type { Serial } from "../../../../wire/requestSchema";
import { clock } from "../../../base/clock";
import { Config, setting } from "../../../base/phone/Config";
import { fromJson, toInt, toItems, toSerial, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";

const key = () => setting(`order.unpaid:${Session.uid}`, { of: "phone", secret: false });
/** How long an order is stored, in milliseconds. A buyer who comes back later has seen whether it is paid. */
const patience = 600_000;

const read = () =>
  toItems([fromJson(Config.get(key()))].flat(), ({ to, id, at }) => ({ to: toText(to), id: toSerial(id), at: toInt(at) })).filter(
    ({ at }) => !clock.isOver(at + patience),
  );
const without = (to: string) => read().filter((order) => order.to !== to);
const write = (orders: object[]) => Config.set(key(), JSON.stringify(orders));

/**
 * The newest order sent to each companion, until its form has seen it paid. Stored, because a user who reopens the app
 * after a failed connection would order and pay twice. `to`: the companion, and whether it is a present.
 */
export const unpaidOrderStore = {
  find: (to: string) => read().find((order) => order.to === to)?.id ?? "",
  keep: (to: string, id: Serial) => write([...without(to), { to, id, at: clock.now }]),
  forget: (to: string) => write(without(to)),
};
