/*
 * Shows the mall as a pager with one page for each tab, all fed by the models inside one
 * `MallModel`. `open` makes that model, and `draw` ties each tab name to its view. Settling on a
 * page writes its name to the model through `show`, which the bag also calls to send the user to
 * another tab.
 */
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { Constant } from "../../base/phone/Constant";
import { System } from "../../base/phone/System";
import { QueryView } from "../../kit/loading/QueryView";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import { WebviewScreen } from "../../kit/web/openWeb";
import { Pager } from "../../toolkit/Pager";
import type { Entry } from "../../toolkit/PageStack";
import { BagTab } from "./bag/BagTab";
import { LevelTab } from "./level/LevelTab";
import { MallModel, type VipTabName } from "./MallModel";
import { R } from "./R";
import { ShopTab } from "./shop/ShopTab";
import { TitleTab } from "./title/TitleTab";

export const open = (entry: Entry<{ initialTab: number }>) => new MallModel(entry);

const Level = observer(function Level({ model: { mall } }: { model: MallModel }) {
  // `LevelTab` takes the loaded mall and not a model, so this wrapper observes the query and draws
  // nothing while it has no value.
  return mall.value && <LevelTab mall={mall.value} />;
});

/**
 * The `Record` type makes a new tab name a compile error until it has a view here. `title` has one
 * even when the model leaves that tab out.
 */
const draw = (model: MallModel): Record<VipTabName, () => React.ReactNode> => ({
  bag: () => <BagTab model={model.bag} />,
  mall: () => <ShopTab model={model.shop} />,
  title: () => <TitleTab model={model.titles} />,
  vip: () => <Level model={model} />,
});

const explain = () =>
  WebviewScreen.show({ url: `${System.domain}help?q=k17&package=${Constant.packageName}`, title: R.string("vip_explain") });

export const View = observer(function VipScreen({ model }: { model: MallModel }) {
  // A tab name is also the key of its title in `R`. The tabs are fixed for each model, so the
  // pages are built once and stay the same when only `at` changes.
  const pages = useMemo(() => model.tabs.map((name) => ({ name, title: R.string(name), draw: draw(model)[name] })), [model]);
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("vip_mall")} actionTitle={R.string("explain")} onPressed={explain} />}>
      <QueryView of={model.mall}>{() => <Pager pages={pages} at={model.at} onSettle={model.show} drawsAhead />}</QueryView>
    </OverflowScaffold>
  );
});
