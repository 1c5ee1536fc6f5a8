import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { LoadedView } from "../../kit/LoadedView";
import { Pager } from "../../toolkit/Pager";
import type { Entry } from "../../toolkit/PageStack";
import { BagPage } from "./BagPage";
import { GiftPage } from "./GiftPage";
import css from "./GiftSheet.module.css";
import { GiftSheetModel } from "./GiftSheetModel";
import { R } from "./R";
import type { SheetArgs } from "./register";

export const open = (entry: Entry<SheetArgs, boolean>) => new GiftSheetModel(entry);

const tabs = ["gift", "bag"] as const;
const titles = { gift: "gift", bag: "gift_bag" } as const;

export const View = observer(function GiftSheet({ model }: { model: GiftSheetModel }) {
  const pages = useMemo(
    () => [
      { name: "gift", draw: () => <GiftPage model={model} /> },
      { name: "bag", draw: () => <BagPage model={model} /> },
    ],
    [model],
  );
  return (
    <section className={css.sheet}>
      <div className={css.tabs} role="tablist">
        {tabs.map((name) => (
          <button key={name} type="button" role="tab" aria-selected={name === model.page} onClick={() => model.show(name)}>
            {R.string(titles[name])}
          </button>
        ))}
      </div>
      <div className={css.pages}>
        <LoadedView of={model.offer}>{() => <Pager pages={pages} at={model.page} onSettle={model.show} />}</LoadedView>
      </div>
    </section>
  );
});
