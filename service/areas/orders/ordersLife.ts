import type { NextState, OrderSide } from "../../../wire/orders";
import { accountRelations } from "../../world/accountRelations";
import { type Account, accounts, isSimulated } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { unixNow } from "../../world/clock";
import { persistentMap, transaction, tryTransaction } from "../../world/kept";
import { presence } from "../../world/presence";
import { Refusal } from "../../world/Refusal";
import { seededRandom } from "../../world/seededRandom";
import { offeredSkillsOf } from "../companions/companionSkills";
import { takesOrders } from "../companions/offers";
import { praises } from "../companions/praises";
import { payFromPurse } from "../pay/purse";
import { quotePurchase } from "../pay/sales";
import { registerOrderListener } from "./announceOrderChange";
import { createOrder } from "./createOrder";
import { mayRate } from "./infoOf";
import { isOpenState } from "./orderDeadlines";
import { findOrder, type Order, ordersOf } from "./orders";
import { paymentGiftFor } from "./paymentGiftFor";
import { rateOrder } from "./rateOrder";
import { transitionOrder } from "./transitionOrder";

/** The next step of a simulated user in an order, after `in` seconds. */
interface Plan {
  id: number;
  by: OrderSide | "house";
  to: NextState | "vote";
  in: number;
  /** The earliest time, in seconds. */
  from?: number;
  why?: string;
}

type Intent = [to: Plan["to"], after: number, why?: string];

const plans = persistentMap<string, Plan>("orderPlans");
/** The seconds left until each plan. */
const waits = new Map<string, number>();

/** An order that begins within this time can also begin now. In seconds. */
const soon = 1800;

/** The earliest time of the next step, in seconds: shortly before the order's start, or after a refusal the start itself. */
function earliest({ state, begin }: Order): number {
  if (state === "accept") return begin - soon;
  return state === "service_reject" ? begin : 0;
}

/** The next step of a simulated companion: most accept quickly, some later, and a few reject. */
function asCompanion(order: Order): Intent | undefined {
  const { next, int } = seededRandom(`order ${order.id} ${order.state}`);
  const mood = next();
  switch (order.state) {
    case "sent":
      if (!order.isPaid) return undefined;
      return mood < 0.1 ? ["reject", 6, "同时段已有其它邀约"] : ["accept", mood < 0.25 ? int(20, 60) : 3];
    case "accept":
      return ["service_god", int(5, 12)];
    case "service_reject":
      return ["service_god", 180];
    case "refund":
      return [mood < 0.6 ? "refund_accept" : "refund_reject", int(5, 15)];
    case "service_complete":
      return mayRate(order, "companion") ? ["vote", int(20, 60)] : undefined;
    default:
      return undefined;
  }
}

/** The next step of a simulated buyer. Orders of three units end with a request for a refund. */
function asBuyer(order: Order): Intent | undefined {
  const { int } = seededRandom(`order ${order.id} ${order.state}`);
  switch (order.state) {
    case "service_god":
      return ["service_accept", int(3, 8)];
    case "service_accept":
    case "service_time":
      return order.num === 3 ? ["refund", 20, "迟到早退:等了二十分钟还没上线，先不打了"] : ["service_complete", int(60, 120)];
    case "refund_reject":
      return ["appeal", 10];
    case "service_complete":
      return mayRate(order, "buyer") ? ["vote", int(10, 30)] : undefined;
    default:
      return undefined;
  }
}

const asHouse = ({ state, id }: Order): Intent | undefined =>
  state === "appeal" ? [seededRandom(`appeal ${id}`).next() < 0.7 ? "refund_accept" : "service_complete", 40] : undefined;

registerOrderListener((order) => {
  const intents = {
    buyer: isSimulated(order.buyer) ? asBuyer(order) : undefined,
    companion: isSimulated(order.companion) ? asCompanion(order) : undefined,
    house: asHouse(order),
  };
  for (const by of ["buyer", "companion", "house"] as const) {
    const key = `${order.id} ${by}`;
    const [to, after, why] = intents[by] ?? [];
    waits.delete(key);
    if (to && after) plans.set(key, { id: order.id, by, to, in: after, from: earliest(order), ...(why && { why }) });
    else plans.delete(key);
  }
});

const words = ["聊得很开心", "下次还来", "人很好，推荐"];

function act({ id, by, to, why }: Plan) {
  const order = findOrder(id);
  if (!order) return;
  if (to !== "vote") return void transitionOrder(by, order, to, why);
  const { pickFrom, int } = seededRandom(`vote ${id}`);
  const stars = [int(4, 6), int(4, 6), int(4, 6)];
  if (by !== "house") rateOrder(order, by, { stars, text: pickFrom(words), tags: [pickFrom(praises)], anonymous: false });
}

scheduleBots(1000, () => {
  for (const [key, plan] of plans) {
    const left = (waits.get(key) ?? plan.in) - 1;
    waits.set(key, left);
    if (left > 0 || (plan.from ?? 0) > unixNow()) continue;
    waits.delete(key);
    plans.delete(key);
    try {
      transaction(() => act(plan));
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(error); // a refusal means that the other side was quicker
    }
  }
});

const luck = seededRandom("buyers");
const wishes = ["带我上分就好", "想听你唱首歌", "陪我聊会儿天", "新手，多担待"];

/** Lets a simulated user order from this companion: one unit at first, then two, then three. */
function orderFrom(companion: Account) {
  const way = luck.pickFrom(offeredSkillsOf(companion).flatMap(({ ways }) => ways));
  const num = 1 + (ordersOf(companion, "companion").length % 3);
  const gift = paymentGiftFor(companion, way.cid, num);
  const able = [...accounts.all.values()].filter(
    ({ uid, simulated, money }) =>
      simulated && money >= gift.price * num && !accountRelations.isEitherBlocked(uid, companion.uid),
  );
  if (!able.length) return;
  const buyer = luck.pickFrom(able);
  const place = way.type === "offline" ? { id: "", name: "转角咖啡", address: "文三路 12 号", location: "120.13,30.28" } : null;
  const wish = { companion: companion.uid, way: way.cid, num, version: 1, gifts: [gift], desc: luck.pickFrom(wishes), place };
  const { id } = createOrder(buyer, wish);
  payFromPurse(buyer, quotePurchase("order", buyer, { id }));
}

const isFree = (who: Account) => !ordersOf(who, "companion").some(({ state }) => isOpenState(state));

scheduleBots(60_000, () => {
  for (const who of accounts.all.values()) {
    if (who.simulated || !takesOrders(who) || !presence.isOnline(who.uid)) continue;
    if (offeredSkillsOf(who).some(({ ways }) => ways.length) && isFree(who)) tryTransaction(() => orderFrom(who));
  }
});
