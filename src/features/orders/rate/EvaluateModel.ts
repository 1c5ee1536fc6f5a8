/*
 * Holds what the user enters to rate an order, and sends it. The order is loaded first, as its
 * `by` tells which rows of stars count. A vote that succeeds closes the dialog and emits
 * "Order.Change".
 */
import { makeAutoObservable } from "mobx";
import { maxPraises } from "../../../../wire/orders";
import type { Serial } from "../../../../wire/requestSchema";
import { eventCenter } from "../../../base/events";
import { recoverLostReply } from "../../../base/requests/recoverLostReply";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import type { Order } from "../../../kit/orders/Order";
import { loadOrder } from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { rewordRefusal } from "../rewordRefusal";
import { rateOrder } from "./rateOrder";

/** The rating of an order by one of its sides, from 1 to 5 stars. */
export class EvaluateModel {
  readonly order: Query<Order>;
  /** The stars in each row of the form. A companion has only the first row. */
  stars = [0, 0, 0];
  tags: readonly string[] = [];
  text = "";
  isAnonymous = false;
  readonly submit: AsyncAction<[]>;

  constructor({ args: { oid }, life, close }: Entry<{ oid: Serial }>) {
    this.order = new Query(life, (signal) => loadOrder(oid, "evaluate", signal));
    this.submit = new AsyncAction(async () => {
      const [first = 0, ...others] = this.stars;
      // A companion's single row fills all three: [4, 0, 0] becomes [4, 4, 4]. A buyer's [5, 4, 0]
      // still contains a 0, so he gets the toast and nothing is sent.
      const stars = this.order.value?.by === "companion" ? [first, first, first] : [first, ...others];
      if (stars.includes(0)) return Toast.show(R.string("please_evaluate_this_order"));
      const answer = rateOrder(oid, { stars, tags: this.tags, text: this.text, isAnonymous: this.isAnonymous });
      // If the reply is lost, the order itself tells whether the vote arrived. `|| undefined`
      // makes an unrated order yield no value instead of false.
      await recoverLostReply<unknown>(answer, async () => (await loadOrder(oid, "evaluate")).isRated || undefined).catch(
        (error: unknown) => {
          // Throwing skips the close below, so the input stays.
          throw rewordRefusal(error, R.string("operation_failed"));
        },
      );
      close();
      eventCenter.emit("Order.Change");
    });
    makeAutoObservable(this, { order: false, submit: false }, { autoBind: true });
  }

  rate(row: number, stars: number) {
    this.stars[row] = stars;
  }

  toggle(tag: string) {
    // At the limit a chosen tag can still be removed, but no further one added.
    if (this.tags.includes(tag)) this.tags = this.tags.filter((other) => other !== tag);
    else if (this.tags.length < maxPraises) this.tags = [...this.tags, tag];
    else Toast.show(R.string("can_select_three_tag_most"));
  }

  write(text: string) {
    this.text = text;
  }

  hide() {
    this.isAnonymous = !this.isAnonymous;
  }
}
