/*
 * Draws the bar at the top of a chat from two models that share one life signal. An open order has
 * priority over a suggestion.
 */
import { observer } from "mobx-react-lite";
import type { SectionArgs } from "../../kit/page/LazySection";
import css from "./ChatTop.module.css";
import { hasTwoRows } from "./hasTwoRows";
import { OrderBar } from "./OrderBar";
import { OrderBarModel } from "./OrderBarModel";
import { SuggestionBar } from "./SuggestionBar";
import { SuggestionsModel } from "./SuggestionsModel";

export const open = (life: AbortSignal, peer: SectionArgs["chat/top"]) => ({
  order: new OrderBarModel(peer.uid, life),
  offers: new SuggestionsModel(peer, life),
});

/** The current order between two people, or a suggestion for a next step. */
export const View = observer(function ChatTop({ model: { order, offers } }: { model: ReturnType<typeof open> }) {
  const { answer } = order.order;
  const current = answer.is === "ready" ? answer.value : undefined;
  // A suggestion waits until the order has loaded and turned out to be absent. While the order is
  // loading there is neither, so no suggestion flashes up before an order.
  const offer = answer.is === "ready" && !current ? offers.offer : undefined;
  // The stylesheet gets the layout from this word. It is "none" if there is nothing to show.
  const rows = current ? (hasTwoRows(current) ? "two" : "one") : offer ? "offer" : "none";
  return (
    <div className={css.top} data-rows={rows}>
      {current && <OrderBar key={current.id} model={order} order={current} />}
      {offer && <SuggestionBar key={offer} model={offers} offer={offer} />}
    </div>
  );
});
