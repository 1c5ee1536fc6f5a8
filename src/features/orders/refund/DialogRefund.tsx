/*
 * Shows a companion the sum and the reason of a requested refund, and sends his decision. The
 * order is loaded on opening and again after each "Order.Change", and the dialog closes itself if
 * the loaded order is no longer in the state "refund". Both buttons run the same action, so its
 * `busy` applies to both while one answer is on its way.
 */
import { observer } from "mobx-react-lite";
import type { Serial } from "../../../../wire/requestSchema";
import { eventCenter } from "../../../base/events";
import { isRefusal } from "../../../base/requests/XhrError";
import { priceText } from "../../../base/words/figures";
import { Button } from "../../../kit/controls/Button";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { loadOrder, updateOrderState } from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { OrderDialog } from "../parts/OrderDialog";
import { R } from "../R";
import css from "./refund.module.css";
import { throwRefundError } from "./throwRefundError";

export function open(entry: Entry<{ oid: Serial }>) {
  entry.ground = "none";
  const { args, close, life } = entry;
  const order = new Query(life, async (signal) => {
    const order = await loadOrder(args.oid, "detail", signal);
    if (order.state !== "refund") close(); // the refund has been decided already
    return order;
  });
  eventCenter.addListener("Order.Change", order.reload, life);
  const answer = new AsyncAction(async (state: "refund_accept" | "refund_reject") => {
    // throwRefundError never returns, so the close after it is reached only on success. After a
    // refusal the dialog closes and the error is still thrown; after a failed connection it stays
    // open for another try.
    await updateOrderState(args.oid, state).catch((error) => {
      if (isRefusal(error)) close(); // already decided on another device
      throwRefundError(error);
    });
    close();
  });
  return { order, answer, close: () => entry.leave() };
}

/** The dialog in which a companion decides about a refund. */
export const View = observer(function DialogRefund({ model }: { model: ReturnType<typeof open> }) {
  const { order, answer, close } = model;
  const buttons = order.value && (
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
    <OrderDialog title={R.string("application_for_refund_reason")} onClose={close} foot={buttons}>
      <QueryView of={order}>{({ money, reason }) => <Why money={money} reason={reason} />}</QueryView>
    </OrderDialog>
  );
});

function Why({ money, reason }: { money: number; reason: string }) {
  // RefundModel puts the reason before the first colon and the note after it. "Late:came at 9:30"
  // splits into "Late", "came at 9" and "30", and joining the rest restores "came at 9:30". An
  // empty note shows the text for none.
  const [tag, ...note] = reason.split(":");
  return (
    <dl className={css.why}>
      <dt>{R.string("order_sum")}</dt>
      <dd>{priceText(money)}</dd>
      <dt>{R.string("order_reason")}</dt>
      <dd>{tag}</dd>
      <dt>{R.string("order_explanation")}</dt>
      <dd>{note.join(":") || R.string("order_null")}</dd>
    </dl>
  );
}
