import { makeAutoObservable } from "mobx";
import type { Serial } from "../../../../wire/questions";
import { Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { endOrder } from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { inWords } from "../inWords";
import { R } from "../R";

export interface End {
  oid: Serial;
  state: "cancel" | "reject";
}

export class CancelModel {
  /** A reason of the list, or the one that was written. */
  chosen: string | undefined = undefined;
  text = "";
  readonly reasons: readonly string[];
  readonly submit: Attempt<[]>;

  constructor({ args: { oid, state }, close }: Entry<End>) {
    this.reasons = R.array(state === "reject" ? "reject_order_reason" : "cancel_order_reason");
    this.submit = new Attempt(async () => {
      const { reason } = this;
      if (!reason) return Toast.show(R.string("plaese_select_cancel_order_reasn"));
      await endOrder(oid, state, reason).catch((error) => {
        throw inWords(error, R.string("order_cancel_failed"));
      });
      close();
    });
    makeAutoObservable(this, { reasons: false, submit: false }, { autoBind: true });
  }

  /** What will be sent. */
  get reason() {
    return this.chosen ?? this.text;
  }

  /** A written reason stays, and is not sent. */
  choose(reason: string) {
    this.chosen = reason;
  }

  /** What is typed counts, also nothing. */
  write(text: string) {
    this.text = text;
    this.chosen = undefined;
  }
}
