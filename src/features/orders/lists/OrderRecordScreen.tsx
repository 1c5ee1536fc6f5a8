import { observable, runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Pager } from "../../../toolkit/Pager";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import type { Side } from "./listsApi";
import { OrderList, ordersOf } from "./OrderList";
import css from "./OrderRecordScreen.module.css";

export const open = ({ life }: Entry) => ({
  at: observable.box<Side>("received"),
  received: ordersOf("received", life),
  sent: ordersOf("sent", life),
});

/** What was ordered of a companion, and what he has ordered himself. */
export const View = observer(function OrderRecordScreen({ model }: { model: ReturnType<typeof open> }) {
  const { at, received, sent } = model;
  const pages = useMemo(
    () => [
      { name: "received", title: R.string("order_receiving_history"), draw: () => <OrderList of={received} side="received" /> },
      { name: "sent", title: R.string("order_screen_title"), draw: () => <OrderList of={sent} side="sent" /> },
    ],
    [received, sent],
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("order_screen_title")} />}>
      <div className={css.lists}>
        <Pager pages={pages} at={at.get()} onSettle={(name) => runInAction(() => at.set(name as Side))} />
      </div>
    </OverflowScaffold>
  );
});
