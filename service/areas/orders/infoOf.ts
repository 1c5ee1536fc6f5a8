import type { OrderInfo, OrderSide, OrderState } from "../../../wire/orders";
import { accounts } from "../../world/accounts";
import { numberToSerial } from "../../world/serials";
import { skillCidOfService, unitOf } from "../companions/services";
import { skills } from "../companions/skills";
import { isOpenState } from "./orderDeadlines";
import { type Order, readableRatings } from "./orders";
import { outcomeOf } from "./outcomeOf";

const words: Record<Exclude<OrderState, "service_complete">, string> = {
  sent: "待确定",
  accept: "待开始",
  service_god: "待开始", // the companion has asked to begin, and the buyer has not answered yet
  service_reject: "待开始",
  service_accept: "进行中",
  service_time: "进行中",
  refund: "申请退款中",
  refund_reject: "待申诉",
  appeal: "申诉中",
  cancel: "已取消",
  reject: "已拒绝",
  timeout: "已过期",
  refund_accept: "已退款",
};

const disputed: readonly (OrderState | undefined)[] = ["refund_reject", "appeal"];
/** Whether a service can be rated. Presents are never served, and after a lost dispute nobody is asked for a rating. */
const isServed = ({ state, isGiven, houseFrom }: Order) =>
  state === "service_complete" && !isGiven && !disputed.includes(houseFrom);

/** Each side can rate a paid and served order once. */
export const mayRate = (order: Order, by: OrderSide) => isServed(order) && order.isPaid && !order.votes[by];

export const stateInWords = (order: Order, by: OrderSide): string =>
  order.state === "service_complete" ? (mayRate(order, by) ? "待评价" : "已完成") : words[order.state];

/** The sides that have rated, as far as this side may know. Anonymous ratings stay hidden: the order names its buyer. */
function votersFor(by: OrderSide, order: Order) {
  const sides = readableRatings(by, order).map(({ side }) => side);
  if (!sides.length) return 0;
  if (sides.length === 2) return 1;
  return sides.includes("buyer") ? 2 : 3;
}

/** Builds the response with exactly the types that clients expect. */
export function infoOf(order: Order, by: OrderSide): OrderInfo {
  const { id, buyer, companion, way, type, state, version, isPaid, money, num, price, free } = order;
  const skill = skillCidOfService(way);
  const { name = "", cid = 0 } = skills.get(skill) ?? {};
  const other = accounts.get(by === "buyer" ? companion : buyer);
  const said = readableRatings(by, order).map(({ side, stars, text, tags }) => ({
    uid: `${order[side]}`,
    nstardesc: stars.join(),
    desc: text,
    tags,
  }));
  return {
    id: numberToSerial(id),
    uid: `${buyer}`,
    to: `${companion}`,
    isGod: by === "companion",
    cid: `${way}`,
    state,
    stype: stateInWords(order, by),
    version: `${version}`,
    ispay: `${Number(isPaid)}`,
    isvote: `${votersFor(by, order)}`,
    iscomplete: isServed(order) ? "2" : isOpenState(state) ? "0" : "1",
    money,
    num,
    price,
    price_origin: `${price}`,
    money_subsidy: `${free}`,
    begin_time: `${order.begin}`,
    desc: order.desc,
    cancelReason: order.reason,
    outcome: outcomeOf(order),
    addr: order.place,
    votes: said,
    _gift: isPaid ? order.gifts : [],
    _display: { pid: skill, icon: `skill/${cid}.webp`, pname: name, type },
    cateData: { cid: `${way}`, name, type, uint: unitOf(skill) },
    toProfile: { uid: `${other?.uid ?? 0}`, name: other?.name ?? "", icon: other?.icon ?? "" },
  };
}
