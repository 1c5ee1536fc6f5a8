import type { OrderRedpoints } from "../../../wire/news";
import { orderTransitions } from "../../../wire/orderSteps";
import type { NextState, OrderSide, OrderState } from "../../../wire/orders";
import { api } from "../../server/api";
import { registerCommand } from "../../server/control";
import { type Account, accounts } from "../../world/accounts";
import { cleanUserText } from "../../world/cleanUserText";
import { Refusal } from "../../world/Refusal";
import { numberToSerial, serialToNumber } from "../../world/serials";
import { offeredSkillsOf } from "../companions/companionSkills";
import { praises } from "../companions/praises";
import { payFromPurse } from "../pay/purse";
import { quotePurchase } from "../pay/sales";
import { createOrder, type OrderRequest } from "./createOrder";
import { infoOf, mayRate } from "./infoOf";
import { findOrder, type Order, ordersOf, requireOrder } from "./orders";
import { rateOrder } from "./rateOrder";
import { transitionOrder } from "./transitionOrder";

api("order/info", ({ me, form: { oid, screen } }) => {
  const { order, by } = requireOrder(me, serialToNumber(oid));
  return { ...infoOf(order, by), ...(screen === "evaluate" && by === "buyer" && { tags: praises }) };
});

api("order/vote2", ({ me, form: { oid, star1, star2, star3, desc, tags, anonymous }, once }) => {
  const { order, by } = requireOrder(me, serialToNumber(oid));
  once(() => rateOrder(order, by, { stars: [star1, star2, star3], text: desc, tags: tags.split(","), anonymous }));
});

/** Whether the request was already handled. If several cards ask the buyer whether to begin, his first answer counts. */
const isAnswered = ({ state }: Order, word: NextState) =>
  state === word || ((word === "service_accept" || word === "service_reject") && state !== "service_god");

api("order/modState", ({ me, form: { oid, state } }) => {
  const { order, by } = requireOrder(me, serialToNumber(oid));
  return { state: isAnswered(order, state) ? order.state : transitionOrder(by, order, state).state };
});

api("order/cancel", ({ me, form: { oid, state, reason, desc } }) => {
  const { order, by } = requireOrder(me, serialToNumber(oid));
  const why = cleanUserText(reason ?? desc, 200);
  if (!why) throw new Refusal("请选择原因");
  if (order.state !== state) transitionOrder(by, order, state, why);
});

const unrated = (me: Account, by: OrderSide) => numberToSerial(ordersOf(me, by).find((order) => mayRate(order, by))?.id ?? 0);

api("account/orderredpoint", ({ me }): OrderRedpoints => ({ god: unrated(me, "companion"), user: unrated(me, "buyer") }));

declare module "../../server/control" {
  interface Commands {
    /** Creates an order in any state, by the usual steps. If it is to be paid, the buyer gets the money first. */
    booking(args: { buyer: number; state?: OrderState; isPaid?: boolean } & Partial<OrderRequest> & { companion: number }): Order;
  }
}

const bring = (order: Order, state: OrderState): Order => {
  if (state === "sent") return order;
  const { by, from } = orderTransitions[state];
  const [before = "sent"] = from;
  return transitionOrder(by, bring(order, before), state, "临时有事");
};

registerCommand("booking", ({ buyer, state = "sent", isPaid = true, ...wish }) => {
  const [boss, companion] = [accounts.get(buyer), accounts.get(wish.companion)];
  const way = wish.way ?? (companion && offeredSkillsOf(companion)[0]?.ways[0]?.cid);
  if (!boss || !way) throw new Error("Somebody orders from a companion who has a skill");
  const { id, money } = createOrder(boss, { ...wish, way });
  if (isPaid) {
    boss.money += money;
    payFromPurse(boss, quotePurchase("order", boss, { id }));
  }
  return bring(findOrder(id) as Order, state);
});
