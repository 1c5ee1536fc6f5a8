import type { OrderNoticeExtra } from "../../../wire/cards";
import { houseAccounts } from "../../../wire/houseAccounts";
import type { OrderSide } from "../../../wire/orders";
import { accounts } from "../../world/accounts";
import { numberToSerial } from "../../world/serials";
import { sendMessage } from "../chat/messages";
import { skillCidOfService, unitOf } from "../companions/services";
import { skills } from "../companions/skills";
import type { Order } from "./orders";

/** Sends one side of an order a notice from the service. */
export function notifyOrderSide(order: Order, to: OrderSide, content: string) {
  const { id, way, state, begin, num, price, version, money, free } = order;
  const other = accounts.get(to === "buyer" ? order.companion : order.buyer);
  const { name = "", cid = 0 } = skills.get(skillCidOfService(way)) ?? {};
  const extra: OrderNoticeExtra = {
    id: numberToSerial(id),
    god: Number(to === "companion"),
    config: {
      name,
      cid: `${cid}`,
      icon: `skill/${cid}.webp`,
      state,
      begin_time: begin,
      num,
      uint: unitOf(cid),
      price,
      version,
      money,
      money_subsidy: free,
    },
    user: { icon: other?.icon ?? "" },
  };
  sendMessage(houseAccounts.orderNotices, order[to], { content, extra: JSON.stringify(extra) });
}
