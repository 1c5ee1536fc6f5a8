/*
 * Shows the rankings as tabs of a pager. The model holds the chosen tab and creates what each tab
 * needs; a finished swipe reports the tab's name back to it.
 */
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { keepFresh } from "../../kit/loading/keepFresh";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import { Pager } from "../../toolkit/Pager";
import type { Entry } from "../../toolkit/PageStack";
import { R } from "./R";
import { RankingView } from "./RankingView";
import { RankModel, rankTabs } from "./RankModel";
import css from "./RankScreen.module.css";
import { StarView } from "./star/StarView";

/**
 * Every name in rankTabs needs a title here, or the lookup below does not compile.
 */
const titles = {
  all: "rank_config_all",
  lucky: "rank_config_lucky",
  sweet: "rank_config_sweet",
  star: "rank_config_star",
  title: "rank_config_title",
  defend: "rank_config_cp",
  hot: "rank_config_hot",
} as const;

export function open(entry: Entry<{ type: string }>) {
  const model = new RankModel(entry.life, entry.args.type);
  // The method can be passed without its object because the model binds its actions. It reloads
  // just the current tab.
  keepFresh(entry, model.reload);
  return model;
}

export const View = observer(function RankScreen({ model }: { model: RankModel }) {
  const pages = useMemo(
    () =>
      rankTabs.map((name) => ({
        name,
        title: R.string(titles[name]),
        // The model is asked inside `draw`, so a ranking is created only when its tab is drawn.
        draw: () => (name === "star" ? <StarView model={model.stars} /> : <RankingView name={name} of={model.ranking(name)} />),
      })),
    [model],
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("rank_page_title")} />}>
      <div className={css.page}>
        <Pager pages={pages} at={model.at} onSettle={model.selectPage} />
      </div>
    </OverflowScaffold>
  );
});
