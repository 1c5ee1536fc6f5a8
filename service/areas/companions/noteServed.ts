import { now } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import type { Room } from "../room/Room";
import { roomConfigProviders } from "../room/state";
import { fractionalWeekAt } from "../room/tips";

/** The orders that a room's host dispatched in one week, and the time that they took together. */
interface Served {
  week: number;
  orders: number;
  seconds: number;
}

const served = persistentMap<number, Served>("servedOrders");
const none = { orders: 0, seconds: 0 };

const ofThisWeek = (rid: number) => {
  const known = served.get(rid);
  return known?.week === Math.floor(fractionalWeekAt(now())) ? known : undefined;
};

export function noteServed({ config: { rid } }: Room, milliseconds: number) {
  const { orders, seconds } = ofThisWeek(rid) ?? none;
  const week = Math.floor(fractionalWeekAt(now()));
  served.set(rid, { week, orders: orders + 1, seconds: seconds + Math.round(milliseconds / 1000) });
}

/** Invented orders of simulated users. Their number grows during the week. */
function usual({ config, owner }: Room) {
  if (!owner.simulated) return none;
  const weeks = fractionalWeekAt(now());
  const { int } = seededRandom(`orders ${config.rid} ${Math.floor(weeks)}`);
  const orders = Math.floor((weeks % 1) * int(60, 200));
  return { orders, seconds: orders * int(60, 240) };
}

roomConfigProviders.push((room) => {
  if (room.config.types !== "order") return {};
  const [real, simulated] = [ofThisWeek(room.config.rid) ?? none, usual(room)];
  return { o_num: real.orders + simulated.orders, o_duration: real.seconds + simulated.seconds };
});
