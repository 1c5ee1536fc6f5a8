import { makeAutoObservable } from "mobx";
import type { Serial } from "../../../../wire/questions";
import { Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import { endOrder } from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { retryable } from "./retryable";

export class RefundModel {
  reason = "";
  note = "";
  readonly submit: Attempt<[]>;

  constructor({ args: { oid }, close }: Entry<{ oid: Serial }>) {
    this.submit = new Attempt(async () => {
      if (!this.reason) return Toast.show(R.string("please_select_refund_reason"));
      await endOrder(oid, "refund", `${this.reason}:${this.note}`).catch(retryable);
      close();
    });
    makeAutoObservable(this, { submit: false }, { autoBind: true });
  }

  choose(reason: string) {
    this.reason = reason;
  }

  write(note: string) {
    this.note = note;
  }
}
