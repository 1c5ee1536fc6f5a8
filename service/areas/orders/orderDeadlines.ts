import type { NextState, OpenState, OrderState } from "../../../wire/orders";
import { now } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { persistentTimers } from "../../world/persistentTimers";
import { presence } from "../../world/presence";
import { findOrder, type Order } from "./orders";

const hour = 3_600_000;
const day = 24 * hour;

/** A state's time limit and the state that follows. `unseen` replaces it if the buyer has not opened the app meanwhile. */
type End = [ms: number, to: NextState, unseen?: NextState];

/** What happens to an order if nobody acts in time, so that no money is held for ever. */
const ends: Record<OpenState, End> = {
  sent: [day, "timeout"],
  accept: [day, "timeout"],
  service_god: [hour / 2, "service_time"],
  service_reject: [day, "timeout"],
  service_accept: [day, "service_complete"],
  service_time: [day, "service_complete", "timeout"],
  refund: [2 * day, "refund_accept"],
  refund_reject: [2 * day, "service_complete", "appeal"],
  appeal: [day, "refund_accept"],
};

export const isOpenState = (state: OrderState): state is OpenState => Object.hasOwn(ends, state);

/** How long before the deadline both sides are reminded. */
const notice = 2 * hour;

type Ring = (order: Order, to?: NextState) => void;
let ring: Ring = () => {};

/** Orders whose buyers have not opened the app since it was their turn, with the buyers' uids. */
const unseen = persistentMap<number, number>("unseenOrders");

/** States whose time limit runs only from the booked start, even if buyer and companion begin earlier. */
const fromStart: readonly OrderState[] = ["accept", "service_god", "service_reject", "service_accept", "refund_reject"];
/** How long it takes until the time limit of an order's state begins to run, in milliseconds. */
const limitDelayOf = ({ state, begin }: Pick<Order, "state" | "begin">) =>
  fromStart.includes(state) ? Math.max(0, begin * 1000 - now()) : 0;

const silent = persistentTimers<number>("orderSilence", (id) => {
  const order = findOrder(id);
  if (!order || !isOpenState(order.state)) return;
  const [ms, to, other = to] = ends[order.state];
  const delay = limitDelayOf(order);
  if (!delay) return ring(order, unseen.has(id) ? other : to);
  wait(id, delay + ms); // older versions of the service stored deadlines before the booked start
  ring(order);
});
const reminders = persistentTimers<number>("orderReminder", (id) => {
  const order = findOrder(id);
  // after a restart, deadline and reminder may be due together
  if (order && isOpenState(order.state) && orderDeadlines.endOf(order) > now()) ring(order);
});

function wait(id: number, ms: number) {
  silent.set(id, ms);
  if (ms > notice) reminders.set(id, ms - notice);
  else reminders.clear(id);
}

export const orderDeadlines = {
  /**
   * Sets the function that is called at a deadline with the order's next state, and before it, without a state, as a reminder.
   */
  onRing: (act: Ring) => void (ring = act),

  /** Starts the deadline of the order's state. */
  watch({ id, buyer, state, begin, lasts }: Order) {
    if (state === "service_god" || state === "refund_reject") unseen.set(id, buyer);
    else if (state !== "service_time") unseen.delete(id);
    if (!isOpenState(state)) {
      silent.clear(id);
      return reminders.clear(id);
    }
    const isServed = state === "service_accept" || state === "service_time";
    wait(id, limitDelayOf({ state, begin }) + ((isServed && lasts) || ends[state][0]));
  },

  /** The deadline, in milliseconds. */
  endOf: ({ id }: Order) => silent.at(id) ?? now(),
  isUnseen: ({ id }: Order) => unseen.has(id),
};

presence.onLook((uid) => {
  for (const [id, buyer] of unseen) {
    if (buyer !== uid) continue;
    unseen.delete(id); // the buyer has opened the app, so the usual outcome applies
    const order = findOrder(id);
    if (!order?.money || !isOpenState(order.state) || !ends[order.state][2]) continue;
    if (orderDeadlines.endOf(order) < now() + notice) wait(id, notice); // leaves the buyer at least two hours, as reminders do
    ring(order);
  }
});
