import type { OrderRow, OrderSide } from "../../../wire/orders";
import { type ApiRequest, api } from "../../server/api";
import { type Account, accounts } from "../../world/accounts";
import { numberToSerial } from "../../world/serials";
import { meanScore } from "../companions/ratings";
import { skillCidOfService, unitOf } from "../companions/services";
import { skills } from "../companions/skills";
import { stateInWords } from "./infoOf";
import { isListedFor, type Order, ordersOf, readableRatings } from "./orders";

function rowOf(order: Order, by: OrderSide): OrderRow {
  const { id, way, type, num, price, money, version, isPaid, begin, state } = order;
  const other = accounts.get(by === "buyer" ? order.companion : order.buyer);
  const { stars = [] } = readableRatings(by, order).find(({ side }) => side === "buyer") ?? {};
  return {
    id: numberToSerial(id),
    oid: numberToSerial(id),
    cid: `${way}`,
    num: `${num}`,
    price: `${version ? price : Math.round(money / num)}`, // includes the discount
    money,
    version,
    type,
    ispay: `${Number(isPaid)}`,
    time: `${begin}`,
    state,
    stype: stateInWords(order, by),
    pname: skills.get(skillCidOfService(way))?.name ?? "",
    uint: unitOf(skillCidOfService(way)),
    uid: `${other?.uid ?? 0}`,
    uname: other?.name ?? "",
    uicon: other?.icon ?? "",
    star: meanScore(stars),
  };
}

const listOf =
  (by: OrderSide) =>
  ({ me }: ApiRequest<Account, "order/orders" | "order/record">) =>
    ordersOf(me, by, 1e6)
      .filter((order) => isListedFor(by, order))
      .map((order) => rowOf(order, by));

api("order/orders", listOf("buyer"));
api("order/record", listOf("companion"));
