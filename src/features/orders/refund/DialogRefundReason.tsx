import { makeAutoObservable } from "mobx";
import { observer } from "mobx-react-lite";
import { Button } from "../../../kit/controls/Button";
import { Toast } from "../../../kit/dialogs/Toast";
import { TextArea } from "../../../kit/form/TextArea";
import { Attempt } from "../../../kit/loading/Attempt";
import { endOrder } from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { Dialog } from "../parts/Dialog";
import { R } from "../R";
import css from "./refund.module.css";
import { retryable } from "./retryable";

class RefundModel {
  reason = "";
  note = "";
  readonly submit: Attempt<[]>;

  constructor({ args: { oid }, close }: Entry<{ oid: number }>) {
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

export function open(entry: Entry<{ oid: number }>) {
  entry.ground = "none";
  return { refund: new RefundModel(entry), close: () => entry.close() };
}

/** Whoever ordered wants his money back. */
export const View = observer(function DialogRefundReason({ model }: { model: ReturnType<typeof open> }) {
  const { reason, note, choose, write, submit } = model.refund;
  const button = (
    <Button size="large" busy={submit.busy} onTap={submit.run}>
      {R.string("order_submit")}
    </Button>
  );
  return (
    <Dialog title={R.string("application_for_refund_reason")} onClose={model.close} foot={button}>
      <div className={css.reasons}>
        {R.array("refund_reason_tags").map((tag) => (
          <button key={tag} type="button" aria-pressed={tag === reason} onClick={() => choose(tag)}>
            {tag}
          </button>
        ))}
      </div>
      <h2 className={css.title}>{R.string("supplementary_instruction")}</h2>
      <TextArea value={note} onChange={write} most={50} hint={R.string("sketch_out_problem")} />
    </Dialog>
  );
});
