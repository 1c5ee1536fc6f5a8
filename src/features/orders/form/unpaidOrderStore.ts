import type { Serial } from "../../../../wire/requestSchema";
import { clock } from "../../../base/clock";
import { Config, setting } from "../../../base/phone/Config";
import { fromJson, toInt, toItems, toSerial, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";

const key = () => setting(`order.unpaid:${Session.uid}`, { of: "phone", secret: false });
/** Later whoever orders again has seen what became of it. */
const patience = 600_000;

const read = () =>
  toItems([fromJson(Config.get(key()))].flat(), ({ to, id, at }) => ({ to: toText(to), id: toSerial(id), at: toInt(at) })).filter(
    ({ at }) => !clock.isOver(at + patience),
  );
const without = (to: string) => read().filter((order) => order.to !== to);
const write = (orders: object[]) => Config.set(key(), JSON.stringify(orders));

/**
 * The newest order that was sent to each companion, until its form has seen it paid. It outlives our page: who reads that the line
 * failed opens the app anew, and would order and pay twice. `to`: whom it is for, and how.
 */
export const unpaidOrderStore = {
  find: (to: string) => read().find((order) => order.to === to)?.id ?? "",
  keep: (to: string, id: Serial) => write([...without(to), { to, id, at: clock.now }]),
  forget: (to: string) => write(without(to)),
};
