/*
 * Lets a buyer pick one reason from a list, add a note and send both as a request for a refund.
 * RefundModel keeps the input and does the sending, while the view marks the picked reason and
 * shows when the request is running.
 */
import { observer } from "mobx-react-lite";
import type { Serial } from "../../../../wire/requestSchema";
import { Button } from "../../../kit/controls/Button";
import { TextArea } from "../../../kit/form/TextArea";
import type { Entry } from "../../../toolkit/PageStack";
import { OrderDialog } from "../parts/OrderDialog";
import { R } from "../R";
import { RefundModel } from "./RefundModel";
import css from "./refund.module.css";

export function open(entry: Entry<{ oid: Serial }>) {
  entry.ground = "none";
  return { refund: new RefundModel(entry), close: () => entry.leave() };
}

/** The dialog in which a buyer requests a refund. */
export const View = observer(function DialogRefundReason({ model }: { model: ReturnType<typeof open> }) {
  // `reason` is the text of the picked tag itself, not an index, so the tags must differ from each
  // other. `choose` and `write` work without their object because the model binds them.
  const { reason, note, choose, write, submit } = model.refund;
  const button = (
    <Button size="large" busy={submit.busy} onTap={submit.run}>
      {R.string("order_submit")}
    </Button>
  );
  return (
    <OrderDialog title={R.string("application_for_refund_reason")} onClose={model.close} foot={button}>
      <div className={css.reasons}>
        {R.array("refund_reason_tags").map((tag) => (
          <button key={tag} type="button" aria-pressed={tag === reason} onClick={() => choose(tag)}>
            {tag}
          </button>
        ))}
      </div>
      <h2 className={css.title}>{R.string("supplementary_instruction")}</h2>
      <TextArea value={note} onChange={write} most={50} hint={R.string("sketch_out_problem")} />
    </OrderDialog>
  );
});
