import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { QueryView } from "../../kit/loading/QueryView";
import { Pager } from "../../toolkit/Pager";
import type { Entry } from "../../toolkit/PageStack";
import { Tabs } from "../../toolkit/Tabs";
import { BagPage } from "./bag/BagPage";
import { GiftPage } from "./GiftPage";
import css from "./GiftSheet.module.css";
import { GiftSheetModel } from "./GiftSheetModel";
import { R } from "./R";
import type { GiftSheetArgs } from "./register";

export function open(entry: Entry<GiftSheetArgs, boolean>) {
  // keeps the receivers on their seats visible
  if (entry.args.scene === "room") Object.assign(entry, { ground: "night", veil: false });
  return new GiftSheetModel(entry);
}

const tabs = ["gift", "bag"] as const;
const titles = { gift: "gift", bag: "gift_bag" } as const;

export const View = observer(function GiftSheet({ model }: { model: GiftSheetModel }) {
  const pages = useMemo(
    () => [
      { name: "gift", draw: () => <GiftPage sheet={model} /> },
      { name: "bag", draw: () => <BagPage sheet={model} /> },
    ],
    [model],
  );
  const titled = tabs.map((name) => ({ name, title: R.string(titles[name]) }));
  return (
    <section className={css.sheet}>
      <Tabs tabs={titled} at={model.page} className={css.tabs} label={R.string("give_gift")} onTap={model.show} />
      <div className={css.pages}>
        <QueryView of={model.place.offer}>
          {() => <Pager pages={pages} at={model.page} onSettle={model.selectPage} drawsAhead />}
        </QueryView>
      </div>
    </section>
  );
});
