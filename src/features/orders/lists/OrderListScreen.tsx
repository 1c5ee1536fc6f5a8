/*
 * Shows the orders that the user has sent as a single list. The list is made in `open` and reaches
 * `View` as its model, so drawing the page again does not create another one.
 */
import { observer } from "mobx-react-lite";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { createOrderList, OrderList } from "./OrderList";

export const open = (entry: Entry) => createOrderList("sent", entry);

/** The user's own orders. */
export const View = observer(function OrderListScreen({ model }: { model: ReturnType<typeof open> }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("order_invite")} />}>
      <OrderList of={model} side="sent" />
    </OverflowScaffold>
  );
});
