/*
 * Shows received and sent orders as two pages of one pager. `open` makes the model: a box with the
 * current direction, and a function that hands out the list of a direction. The pager reads its
 * position from the box, and the direction on which it settles is written back.
 */
import { observable, runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Pager } from "../../../toolkit/Pager";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import type { OrderDirection } from "./listsApi";
import { createOrderList, OrderList } from "./OrderList";
import css from "./OrderRecordScreen.module.css";

export function open(entry: Entry) {
  const lists = new Map<OrderDirection, ReturnType<typeof createOrderList>>();
  /** The list of one direction, which loads when it is first drawn. */
  const list = (side: OrderDirection) => {
    // `draw` asks for the list at each drawing. Without the map each call would create a new list,
    // with one more listener for changes of orders.
    const known = lists.get(side) ?? createOrderList(side, entry);
    lists.set(side, known);
    return known;
  };
  const at = observable.box<OrderDirection>("received");
  return { at, list };
}

/** The orders that a companion has received, and those that he has placed himself. */
export const View = observer(function OrderRecordScreen({ model }: { model: ReturnType<typeof open> }) {
  const { at, list } = model;
  const pages = useMemo(() => {
    // The name of a page is its direction, which is why `onSettle` may cast the name back.
    const page = (side: OrderDirection, title: string) => ({
      name: side,
      title,
      draw: () => <OrderList of={list(side)} side={side} />,
    });
    return [page("received", R.string("order_receiving_history")), page("sent", R.string("order_screen_title"))];
  }, [list]);
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("order_screen_title")} />}>
      <div className={css.lists}>
        <Pager pages={pages} at={at.get()} onSettle={(name) => runInAction(() => at.set(name as OrderDirection))} />
      </div>
    </OverflowScaffold>
  );
});
