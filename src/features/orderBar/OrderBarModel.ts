import type { Serial } from "../../../wire/requestSchema";
import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { Query } from "../../kit/loading/Query";
import { askToRate } from "../../kit/orders/askToRate";
import { finishOrder } from "../../kit/orders/finishOrder";
import { type ChatOrderAction, shouldOpenRating } from "../../kit/orders/orderActions";
import { updateOrderState } from "../../kit/orders/ordersApi";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { runAfter, sleep } from "../../toolkit/timers";
import { type ChatOrder, loadChatOrder } from "./barApi";

/** The delay of a dialog in milliseconds, so that the user can first read the order's new state. */
const pause = 500;

/** The current order between the user and another person. Loads again after each change by either side. */
export class OrderBarModel {
  readonly order: Query<ChatOrder | undefined>;
  readonly act = new AsyncAction((word: ChatOrderAction) => this.#act(word));
  /** A finished order that took the place of another one. Its rating opens at the next visit, not right after the other's. */
  #postponed: Serial | undefined;

  constructor(
    uid: number,
    readonly life: AbortSignal,
  ) {
    this.order = new Query(life, async (signal) => {
      const order = await loadChatOrder(uid, signal);
      if (!order || !shouldOpenRating(order)) return order;
      const { value: before } = this.order;
      if (before && before.id !== order.id) this.#postponed = order.id;
      if (this.#postponed !== order.id) this.#ask(order.id).catch(() => {}); // the chat was closed
      return order;
    });
    eventCenter.addListener("Order.Change", this.order.reload, life);
    eventCenter.addListener("Order.Give.Success", this.order.reload, life);
  }

  async #ask(id: Serial) {
    await sleep(pause, this.life);
    if (this.order.value?.id === id && this.order.value.mayRate) await askToRate(id);
  }

  async #act(word: ChatOrderAction) {
    const { value: order } = this.order;
    if (!order) return;
    const { id } = order;
    const orders = getManager("order");
    if (word === "reject") orders.openOrderCancel(id, word);
    else if (word === "refund") orders.showRefundDialog(id);
    else if (word === "refund_accept") orders.showRefundDecision(id);
    else if (word === "evaluate") orders.openEvaluate(id);
    else if (word === "service_complete") {
      // also asks if another order has taken the place of the finished one
      if ((await finishOrder(order)) && order.isPaid) runAfter(pause, this.life, () => askToRate(id));
    } else if (word === "appeal") {
      await abortIfLeft(updateOrderState(id, word));
      orders.openOrderDetail(id);
    } else await updateOrderState(id, word);
  }
}
