/*
 * Shows an order with its menu, its details and the buttons for its next steps. DetailModel loads
 * the order, and menu, body and foot all draw on that one value, so menu and foot are absent until
 * it is there. Taps go back to the model through openMenu and act.run. When the model loads the
 * order again, the observers render the new state.
 */
import { observer } from "mobx-react-lite";
import { mayMoveOrder } from "../../../../wire/orderSteps";
import type { Serial } from "../../../../wire/requestSchema";
import { getManager } from "../../../base/managers";
import { Button } from "../../../kit/controls/Button";
import { QueryView } from "../../../kit/loading/QueryView";
import type { Order } from "../../../kit/orders/Order";
import { orderActionsOnPage, type PageOrderAction } from "../../../kit/orders/orderActions";
import { orderTurnText } from "../../../kit/orders/orderTurnText";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import { bottomBarRef } from "../../../toolkit/bottomBar";
import { type Entry, preloadScreen } from "../../../toolkit/PageStack";
import { PersonCard } from "../parts/PersonCard";
import rows from "../parts/rows.module.css";
import { R } from "../R";
import { DetailModel } from "./DetailModel";
import css from "./OrderDetailScreen.module.css";
import { OrderFacts } from "./OrderFacts";
import { OrderPrice } from "./OrderPrice";
import { OwnOrderRating } from "./OwnOrderRating";

/**
 * The model gives entry.life to its query and its listener, which ties both to the life of the
 * page.
 */
export function open(entry: Entry<{ oid: Serial }>) {
  preloadScreen("/orderEvaluate"); // preloaded, because it opens by itself
  return new DetailModel(entry);
}

export const View = observer(function OrderDetailScreen({ model }: { model: DetailModel }) {
  const { order, ownVote, openMenu } = model;
  const { value } = order;
  // The menu holds nothing but the cancellation, so it is shown only if the user's side may take
  // that step in the current state.
  const menu = value && mayMoveOrder(value, value.by, "cancel") && (
    <button type="button" className={css.menu} aria-label={R.string("order_options")} onClick={openMenu}>
      <Picture src={R.imagePath("more.svg")} />
    </button>
  );
  const bar = <BaseAppBar title={R.string("order_details")} actions={menu} />;
  // Once ownVote is there, the rating takes the place of the facts and the buyer's notice, while
  // head, outcome and price stay.
  return (
    <OverflowScaffold appBar={bar} bottomNavigationBar={value && <Foot model={model} order={value} />}>
      <QueryView of={order}>
        {(order) => (
          <>
            <Head order={order} />
            {order.outcome && <p className={css.outcome}>{order.outcome}</p>}
            {!ownVote && <OrderFacts order={order} />}
            <OrderPrice order={order} />
            {ownVote && <OwnOrderRating vote={ownVote} />}
            {!ownVote && order.by === "buyer" && <p className={rows.notice}>{R.string("order_unfinished_moneyback")}</p>}
          </>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});

function Head({ order }: { order: Order }) {
  const { other, words } = order;
  const chat = () => getManager("chat").openUserChatScreen({ type: "private", targetId: other.uid, title: other.name });
  const toChat = (
    <button type="button" className={css.chat} aria-label={R.string("chat")} onClick={chat}>
      <Picture src={R.imagePath("bt_chat_blue.png")} width={22} />
    </button>
  );
  // The status text is also the key of its element: when the text changes, React makes a new
  // element instead of changing the old one.
  return (
    <PersonCard icon={other.icon} name={other.name} end={toChat}>
      <p className={css.status}>
        {R.string("order_status")}
        <small>{orderTurnText(order)}</small>
        <b key={words} data-cancelled={words === R.string("order_has_cancel")}>
          {words}
        </b>
      </p>
    </PersonCard>
  );
}

/**
 * The satisfies clause makes the type check fail if an action has no label. The button for
 * "refund_accept" opens the dialog for the decision; the model does not send that step straight
 * away.
 */
const labels = {
  pay: "order_pay",
  evaluate: "order_evaluate",
  refund: "application_for_refund",
  appeal: "reject_refund_explain",
  service_complete: "order_finished",
  reject: "order_reject",
  accept: "order_ensure",
  service_god: "start_immediately",
  refund_accept: "user_application_for_refund",
} as const satisfies Record<PageOrderAction, string>;

/**
 * An observer of its own, because it reads act.busy: a running action renders the foot again
 * without the rest of the page.
 */
const Foot = observer(function Foot({ model: { act }, order }: { model: DetailModel; order: Order }) {
  const acts = orderActionsOnPage(order);
  if (!acts.length) return null;
  // Both sides use the word "evaluate", but the companion rates a user and needs another label.
  const labelOf = (word: PageOrderAction) =>
    R.string(word === "evaluate" && order.by === "companion" ? "evaluate_user" : labels[word]);
  return (
    <div ref={bottomBarRef} className={css.foot}>
      {acts.map((word, index) => {
        // The last action is the main one: of three it is index 2, and a single one is main too.
        // All buttons share one AsyncAction, and its busy state shows on the main button,
        // whichever was tapped.
        const isMain = index === acts.length - 1;
        return (
          <Button key={word} size="large" kind={isMain ? "main" : "plain"} busy={isMain && act.busy} onTap={() => act.run(word)}>
            {labelOf(word)}
          </Button>
        );
      })}
    </div>
  );
});
