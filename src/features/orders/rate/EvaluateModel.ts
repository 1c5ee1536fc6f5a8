import { makeAutoObservable } from "mobx";
import { mostPraises } from "../../../../wire/orders";
import type { Serial } from "../../../../wire/questions";
import { eventCenter } from "../../../base/events";
import { unlessDone } from "../../../base/requests/unlessDone";
import { Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { Loaded } from "../../../kit/loading/Loaded";
import type { Order } from "../../../kit/orders/Order";
import { loadOrder } from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { inWords } from "../inWords";
import { R } from "../R";
import { rateOrder } from "./rateOrder";

/** How an order was, from 1 to 5, in the words of one of its sides. */
export class EvaluateModel {
  readonly order: Loaded<Order>;
  /** In the order of their rows. A companion has only the first. */
  stars = [0, 0, 0];
  tags: readonly string[] = [];
  text = "";
  isAnonymous = false;
  readonly submit: Attempt<[]>;

  constructor({ args: { oid }, life, close }: Entry<{ oid: Serial }>) {
    this.order = new Loaded(life, (signal) => loadOrder(oid, "evaluate", signal));
    this.submit = new Attempt(async () => {
      const [first = 0, ...others] = this.stars;
      const stars = this.order.value?.by === "companion" ? [first, first, first] : [first, ...others];
      if (stars.includes(0)) return Toast.show(R.string("please_evaluate_this_order"));
      const answer = rateOrder(oid, { stars, tags: this.tags, text: this.text, isAnonymous: this.isAnonymous });
      await unlessDone<unknown>(answer, async () => (await loadOrder(oid, "evaluate")).isRated || undefined).catch(
        (error: unknown) => {
          throw inWords(error, R.string("operation_failed"));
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
    if (this.tags.includes(tag)) this.tags = this.tags.filter((other) => other !== tag);
    else if (this.tags.length < mostPraises) this.tags = [...this.tags, tag];
    else Toast.show(R.string("can_select_three_tag_most"));
  }

  write(text: string) {
    this.text = text;
  }

  hide() {
    this.isAnonymous = !this.isAnonymous;
  }
}
