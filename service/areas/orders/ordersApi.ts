import type { OrderRedpoints } from "../../../wire/news";
import { steps } from "../../../wire/orderSteps";
import type { NextState, OrderSide, OrderState } from "../../../wire/orders";
import { api } from "../../server/api";
import { command } from "../../server/control";
import { type Account, accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { numberOf, serialOf } from "../../world/serials";
import { textIn } from "../../world/textIn";
import { craftsOf } from "../companions/crafts";
import { praises } from "../companions/praises";
import { buy } from "../pay/purse";
import { offerOf } from "../pay/sales";
import { createOrder, type OrderWish } from "./createOrder";
import { infoOf, mayRate } from "./infoOf";
import { moveOrder } from "./moveOrder";
import { findOrder, type Order, orderOf, ordersOf } from "./orders";
import { rateOrder } from "./rateOrder";

api("order/info", ({ me, form: { oid, screen } }) => {
  const { order, by } = orderOf(me, numberOf(oid));
  return { ...infoOf(order, by), ...(screen === "evaluate" && by === "buyer" && { tags: praises }) };
});

api("order/vote2", ({ me, form: { oid, star1, star2, star3, desc, tags, anonymous }, once }) => {
  const { order, by } = orderOf(me, numberOf(oid));
  once(() => rateOrder(order, by, { stars: [star1, star2, star3], text: desc, tags: tags.split(","), anonymous }));
});

/** Several cards may ask whether one order may begin: the first answer holds, and the others learn it. */
const isAnswered = ({ state }: Order, word: NextState) =>
  state === word || ((word === "service_accept" || word === "service_reject") && state !== "service_god");

api("order/modState", ({ me, form: { oid, state } }) => {
  const { order, by } = orderOf(me, numberOf(oid));
  return { state: isAnswered(order, state) ? order.state : moveOrder(by, order, state).state };
});

api("order/cancel", ({ me, form: { oid, state, reason, desc } }) => {
  const { order, by } = orderOf(me, numberOf(oid));
  const why = textIn(reason ?? desc, 200);
  if (!why) throw new Refusal("请选择原因");
  if (order.state !== state) moveOrder(by, order, state, why);
});

const unrated = (me: Account, by: OrderSide) => serialOf(ordersOf(me, by).find((order) => mayRate(order, by))?.id ?? 0);

api("account/orderredpoint", ({ me }): OrderRedpoints => ({ god: unrated(me, "companion"), user: unrated(me, "buyer") }));

declare module "../../server/control" {
  interface Commands {
    /** An order in any state, on the usual way there. Its buyer gets the money for it first, if it is to be paid. */
    booking(args: { buyer: number; state?: OrderState; isPaid?: boolean } & Partial<OrderWish> & { companion: number }): Order;
  }
}

const bring = (order: Order, state: OrderState): Order => {
  if (state === "sent") return order;
  const { by, from } = steps[state];
  const [before = "sent"] = from;
  return moveOrder(by, bring(order, before), state, "临时有事");
};

command("booking", ({ buyer, state = "sent", isPaid = true, ...wish }) => {
  const [boss, companion] = [accounts.get(buyer), accounts.get(wish.companion)];
  const way = wish.way ?? (companion && craftsOf(companion)[0]?.ways[0]?.cid);
  if (!boss || !way) throw new Error("Somebody orders from a companion who has a skill");
  const { id, money } = createOrder(boss, { ...wish, way });
  if (isPaid) {
    boss.money += money;
    buy(boss, offerOf("order", boss, { id }));
  }
  return bring(findOrder(id) as Order, state);
});
