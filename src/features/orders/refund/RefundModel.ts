/*
 * Keeps the reason and the note of a refund request and sends them, closing the dialog only on
 * success.
 */
import { makeAutoObservable } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { cancelOrder } from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { throwRefundError } from "./throwRefundError";

export class RefundModel {
  reason = "";
  note = "";
  readonly submit: AsyncAction<[]>;

  constructor({ args: { oid }, close }: Entry<{ oid: Serial }>) {
    this.submit = new AsyncAction(async () => {
      if (!this.reason) return Toast.show(R.string("please_select_refund_reason"));
      // "Late" and "came at 9:30" are sent as "Late:came at 9:30". DialogRefund splits at the
      // first colon, so the note may contain one but the reason must not.
      await cancelOrder(oid, "refund", `${this.reason}:${this.note}`).catch(throwRefundError);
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
