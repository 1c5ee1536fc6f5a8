import { makeAutoObservable } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { cancelOrder } from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { rewordRefusal } from "../rewordRefusal";

export interface OrderCancelArgs {
  oid: Serial;
  state: "cancel" | "reject";
}

export class CancelModel {
  /** The reason selected from the list. Undefined: the reason is the typed text. */
  chosen: string | undefined = undefined;
  text = "";
  readonly reasons: readonly string[];
  readonly submit: AsyncAction<[]>;

  constructor({ args: { oid, state }, close }: Entry<OrderCancelArgs>) {
    this.reasons = R.array(state === "reject" ? "reject_order_reason" : "cancel_order_reason");
    this.submit = new AsyncAction(async () => {
      const { reason } = this;
      if (!reason) return Toast.show(R.string("plaese_select_cancel_order_reasn"));
      await cancelOrder(oid, state, reason).catch((error) => {
        throw rewordRefusal(error, R.string("order_cancel_failed"));
      });
      close();
    });
    makeAutoObservable(this, { reasons: false, submit: false }, { autoBind: true });
  }

  /** The reason that will be sent. */
  get reason() {
    return this.chosen ?? this.text;
  }

  /** Selects a reason of the list. The typed text stays, but is not sent. */
  choose(reason: string) {
    this.chosen = reason;
  }

  /** Makes the typed text the reason, even if it is empty. */
  write(text: string) {
    this.text = text;
    this.chosen = undefined;
  }
}
