import type { OrderRow, OrderSide } from "../../../wire/orders";
import { type Asked, api, Reply } from "../../server/api";
import { type Account, accounts } from "../../world/accounts";
import { starsIn } from "../companions/ratings";
import { skillOf, unitOf } from "../companions/services";
import { skills } from "../companions/skills";
import { stateInWords } from "./infoOf";
import { isSeenBy, type Order, ordersOf, votesFor } from "./orders";

const size = 20;

function rowOf(order: Order, by: OrderSide): OrderRow {
  const { id, way, type, num, price, money, version, isPaid, begin, state } = order;
  const other = accounts.get(by === "buyer" ? order.companion : order.buyer);
  const { stars = [] } = votesFor(by, order).find(({ side }) => side === "buyer" && by === "companion") ?? {};
  return {
    id: `${id}`,
    oid: `${id}`,
    cid: `${way}`,
    num: `${num}`,
    price: `${price}`,
    money,
    version,
    type,
    ispay: `${Number(isPaid)}`,
    time: `${begin}`,
    state,
    stype: stateInWords(order, by),
    pname: skills.get(skillOf(way))?.name ?? "",
    uint: unitOf(skillOf(way)),
    uid: `${other?.uid ?? 0}`,
    uname: other?.name ?? "",
    uicon: other?.icon ?? "",
    star: starsIn(stars),
  };
}

/** So many pages come at once, at most. */
const most = 25;

const pageFor =
  (by: OrderSide) =>
  ({ me, form: { before, pages = 1 } }: Asked<Account, "order/orders" | "order/record">) => {
    const count = size * Math.min(pages, most);
    const orders = ordersOf(me, by, before, count);
    const rows = orders.filter((order) => isSeenBy(by, order)).map((order) => rowOf(order, by));
    return new Reply(rows, { more: orders.length === count, next: orders.at(-1)?.id ?? 0 });
  };

api("order/orders", pageFor("buyer"));
api("order/record", pageFor("companion"));
