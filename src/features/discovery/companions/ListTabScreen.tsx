/*
 * Shows a page with a strip of categories, an order button and the lists of the chosen category.
 * `open` builds the chips and the model from the entry's arguments, and `View` draws what it
 * returns. A selection in the strip goes to `model.select`, which later replaces `lists` and so
 * the content below.
 */
import { observer } from "mobx-react-lite";
import type { ListTabHeadItem } from "../../../base/managers";
import { imageUrl } from "../../../base/media/imageUrl";
import { SelectionList } from "../../../kit/controls/SelectionList";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { CompanionTabsModel } from "./CompanionTabsModel";
import { ListScreen } from "./ListScreen";
import css from "./ListTabScreen.module.css";

export interface CompanionTabsArgs {
  title: string;
  tabs: ListTabHeadItem[];
}

export function open(entry: Entry<CompanionTabsArgs>) {
  const { title, tabs } = entry.args;
  // Chips keep the order of `tabs`, because `select` looks the category up by index.
  const chips = tabs.map(({ name, icon }) => ({ title: name, icon: imageUrl(icon) }));
  const model = new CompanionTabsModel(tabs, entry.life);
  // `reload` can be passed without its object because the model binds its methods.
  keepFresh(entry, model.reload);
  return { title, chips, model };
}

/** Companions by what they can do. */
export const View = observer(function ListTabScreen({ model: { title, chips, model } }: { model: ReturnType<typeof open> }) {
  const { lists, order, select } = model;
  const strip = (
    <div className={css.strip}>
      <SelectionList items={chips} onSelectionChanged={select} leadingInset={18} trailingInset={18} spacing={12} />
    </div>
  );
  // Disabled while an order is running, so that a second tap can't start another.
  const actions = (
    <button type="button" className={css.order} disabled={order.busy} onClick={order.run}>
      {R.string("selector_order")}
      <Picture src={R.imagePath("living.svg")} width={18} height={14} />
    </button>
  );
  // Without tabs there is no strip, button or list. The key gives each category a fresh
  // `ListScreen`, so no view state carries over.
  return (
    <OverflowScaffold
      appBar={<BaseAppBar title={title} actions={chips.length > 0 && actions} bottom={chips.length > 0 && strip} />}
    >
      {lists && <ListScreen key={lists.id} model={lists} />}
    </OverflowScaffold>
  );
});
