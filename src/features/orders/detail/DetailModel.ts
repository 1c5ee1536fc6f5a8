import { makeAutoObservable, when } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { Session } from "../../../base/session/Session";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { askToRate } from "../../../kit/orders/askToRate";
import { finishOrder } from "../../../kit/orders/finishOrder";
import type { Order } from "../../../kit/orders/Order";
import type { PageOrderAction } from "../../../kit/orders/orderActions";
import { loadOrder, updateOrderState } from "../../../kit/orders/ordersApi";
import { isPageVisible } from "../../../kit/page/isPageVisible";
import type { Entry } from "../../../toolkit/PageStack";
import { sleep } from "../../../toolkit/timers";
import { openOrderDialog } from "../openOrderDialog";
import { R } from "../R";

/** The delay of a dialog in milliseconds, so that the user can first read the order's new state. */
const pause = 200;

/** An order, as its buyer or its companion sees it. */
export class DetailModel {
  readonly order: Query<Order>;
  readonly act = new AsyncAction((word: PageOrderAction) => this.#act(word));
  readonly #entry: Entry<{ oid: Serial }>;
  /** The last state for which a dialog was considered. */
  #asked: Order["state"] | undefined;

  constructor(entry: Entry<{ oid: Serial }>) {
    this.#entry = entry;
    this.order = new Query(entry.life, async (signal) => {
      const order = await loadOrder(entry.args.oid, "detail", signal);
      this.#ask(order).catch(() => {}); // the page was closed
      return order;
    });
    makeAutoObservable(this, { order: false, act: false }, { autoBind: true });
    keepFresh(entry, this.order.reload);
    eventCenter.addListener("Order.Change", () => isPageVisible(entry) && this.order.refresh(), entry.life);
  }

  /** The user's own rating, once the page shows it in place of the order's details. */
  get ownVote() {
    const { value: order } = this.order;
    const isShown = order?.isRated && (order.by === "companion" || order.isRatedByBoth);
    return isShown ? order.votes.findLast(({ uid }) => uid === Session.uid) : undefined;
  }

  /** Asks for a rating or for the decision about a refund: once per state, while the page is on top. */
  async #ask(order: Order) {
    const { id, by, state, mayRate } = order;
    if (state === this.#asked) return;
    this.#asked = state;
    const decides = by === "companion" && state === "refund";
    if (!decides && !(mayRate && state === "service_complete")) return;
    await sleep(pause, this.#entry.life);
    await when(() => !this.#entry.pagesAbove.length, { signal: this.#entry.life });
    if (this.order.value?.state !== state) return;
    await (decides ? openOrderDialog("/orderRefundDecision", { oid: id }) : askToRate(id));
  }

  async #act(word: PageOrderAction) {
    const { value: order } = this.order;
    if (!order) return;
    const { id: oid, companion: uid, way: cid } = order;
    if (word === "pay") getManager("order").openOrderScreen({ uid, cid, orderId: oid });
    else if (word === "evaluate") openOrderDialog("/orderEvaluate", { oid });
    else if (word === "refund") openOrderDialog("/orderRefund", { oid });
    else if (word === "refund_accept") openOrderDialog("/orderRefundDecision", { oid });
    else if (word === "reject") getManager("order").openOrderCancel(oid, "reject");
    else if (word === "service_complete") await finishOrder(order);
    else await updateOrderState(oid, word);
  }

  async openMenu() {
    const items = [{ label: R.string("order_cancel_title") }];
    const chosen = await RadioBottomSheet.show(items, { title: R.string("order_options") });
    if (chosen) getManager("order").openOrderCancel(this.#entry.args.oid, "cancel");
  }
}
