import { observer } from "mobx-react-lite";
import { isRefusal } from "../../../base/requests/XhrError";
import { Button } from "../../../kit/controls/Button";
import { Attempt } from "../../../kit/loading/Attempt";
import { moveOrder } from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { Dialog } from "../parts/Dialog";
import { R } from "../R";
import css from "./refund.module.css";
import { retryable } from "./retryable";

type Refund = Entry<{ oid: number; reason: string }>;

export function open(entry: Refund) {
  entry.ground = "none";
  const { args, close } = entry;
  const [reason = "", ...note] = args.reason.split(":");
  const answer = new Attempt(async (state: "refund_accept" | "refund_reject") => {
    await moveOrder(args.oid, state).catch((error) => {
      if (isRefusal(error)) close(); // it was decided elsewhere
      retryable(error);
    });
    close();
  });
  return { reason, note: note.join(":"), answer, close: () => close() };
}

/** The companion decides whether the buyer gets his money back. */
export const View = observer(function DialogRefund({ model }: { model: ReturnType<typeof open> }) {
  const { reason, note, answer, close } = model;
  const buttons = (
    <>
      <Button size="large" kind="plain" disabled={answer.busy} onTap={() => answer.run("refund_reject")}>
        {R.string("order_reject")}
      </Button>
      <Button size="large" busy={answer.busy} onTap={() => answer.run("refund_accept")}>
        {R.string("order_accept")}
      </Button>
    </>
  );
  return (
    <Dialog title={R.string("application_for_refund_reason")} onClose={close} foot={buttons}>
      <dl className={css.why}>
        <dt>{R.string("order_reason")}</dt>
        <dd>{reason}</dd>
        <dt>{R.string("order_explanation")}</dt>
        <dd>{note || R.string("order_null")}</dd>
      </dl>
    </Dialog>
  );
});
