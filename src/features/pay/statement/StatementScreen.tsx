/*
 * Shows the statement page: tabs in the app bar, and below them the list of the chosen tab. `open`
 * makes the model for a page entry, and `View` draws from it. `Page` picks the component for a
 * tab, which takes its list from the model, so that a list first exists when its tab is drawn.
 * Taps and removals go back through the model.
 */
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { PagedView } from "../../../kit/lists/PagedView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { KeepAlivePages } from "../../../kit/page/KeepAlivePages";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { Tabs } from "../../../toolkit/Tabs";
import { IncomeList } from "./IncomeList";
import { R } from "./R";
import { StatementModel, type StatementTab } from "./StatementModel";
import { StatementRow } from "./StatementRow";
import css from "./StatementScreen.module.css";
import type { EnvelopeLine, StatementLine } from "./statementApi";

export const open = (entry: Entry) => new StatementModel(entry);

export const View = observer(function StatementScreen({ model }: { model: StatementModel }) {
  // `select` still works when taken off the model, because the model binds its methods
  // automatically.
  const { tabs, at, select, canRestore, restore } = model;
  const titled = tabs.map((name) => ({ name, title: R.string(`tab_${name}`) }));
  const head = <Tabs tabs={titled} at={at} className={css.tabs} tabClass={css.tab} onTap={select} />;
  // While `canRestore` is false, this is false as well, and spreading it adds no button to the
  // bar.
  const action = canRestore && { actionTitle: R.string("detailed_accounts_restore"), onPressed: restore.run };
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("detailed_accounts_title")} {...action} bottom={head} />}>
      <KeepAlivePages at={at} draw={(tab) => <Page model={model} tab={tab} />} />
    </OverflowScaffold>
  );
});

const Page = observer(function Page({ model, tab }: { model: StatementModel; tab: StatementTab }) {
  if (tab === "income") return <IncomeList of={model.income} />;
  return tab === "package" ? <Packets model={model} /> : <Bills model={model} type={tab} />;
});

const Bills = observer(function Bills({ model, type }: { model: StatementModel; type: "all" | "cash" }) {
  const list = model.bills(type);
  // The function is kept between renders, as `model.bills` returns the same list for a type each
  // time.
  const draw = useMemo(
    () => (line: StatementLine) => <StatementRow line={line} remove={model.remove} onFolded={() => list.remove(line)} />,
    [list, model],
  );
  return <PagedView of={list} draw={draw} empty={R.string("no_data")} />;
});

const Packets = observer(function Packets({ model }: { model: StatementModel }) {
  const list = model.packets;
  // Tapping an envelope settles it, which the rows of the other lists do not offer.
  const draw = useMemo(
    () => (packet: EnvelopeLine) => (
      <StatementRow
        line={packet}
        onTap={() => model.settle.run(packet)}
        remove={model.remove}
        onFolded={() => list.remove(packet)}
      />
    ),
    [list, model],
  );
  return <PagedView of={list} draw={draw} empty={R.string("no_data")} />;
});
