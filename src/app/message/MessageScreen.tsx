/*
 * Draws the message tab from a `MessageModel`: header, optional tip and a pager with one page per
 * section. The tab bar and the pager both report to `model.select`, and `model.at` feeds back into
 * both, so a tap and a swipe end in the same state. The model's methods are passed on as bare
 * functions, which works because it binds them.
 */
import { observer } from "mobx-react-lite";
import { type ReactNode, useMemo } from "react";
import { SectionView } from "../../kit/page/SectionView";
import { TabBar } from "../../kit/page/TabBar";
import { TabHeader } from "../../kit/page/TabHeader";
import { Picture } from "../../kit/pictures/Picture";
import { Pager } from "../../toolkit/Pager";
import { headerMenuItems, openAddMenu } from "./addMenu";
import { MessageModel, messageSections, type SectionName } from "./MessageModel";
import css from "./MessageScreen.module.css";
import { R } from "./R";

export const open = (life: AbortSignal) => new MessageModel(life);

/** The message tab. `back`: a back button, if the tab is shown as a separate page. */
export const View = observer(function MessageScreen({ model, back }: { model: MessageModel; back?: ReactNode }) {
  // Kept until the model changes, so a new tip or tab does not build new `draw` functions.
  // `model.section` runs only inside `draw`, so a list is not created before its page is drawn.
  const pages = useMemo(
    () => messageSections.map((name) => ({ name, draw: () => <SectionView of={model.section(name)} /> })),
    [model],
  );
  // Each name in `messageSections` needs a `msg_tab_` text in `R`.
  const tabs = messageSections.map((name) => ({ name, title: R.string(`msg_tab_${name}`) }));
  return (
    <div className={css.tab}>
      <TabHeader>
        {back}
        <div className={css.sections}>
          <TabBar tabs={tabs} at={model.at} onSelect={model.select} />
        </div>
        {headerMenuItems().length > 0 && (
          <button
            type="button"
            className={css.add}
            data-small
            aria-label={R.string("choose_operate")}
            onClick={() => openAddMenu().then(model.reload)}
          >
            <Picture src={R.imagePath("home/ic_home.svg")} />
          </button>
        )}
      </TabHeader>
      {model.tip && <Tip of={model.tip} onTap={model.openTip} />}
      <Pager pages={pages} at={model.at} onSettle={(name) => model.select(name as SectionName)} />
    </div>
  );
});

const Tip = ({ of, onTap }: { of: "fans" | "fleet"; onTap(): void }) => (
  <button type="button" className={css.tip} data-of={of} onClick={onTap}>
    {R.string(of === "fans" ? "new_fans" : "fleet_requests")}
    <Picture src={R.imagePath(of === "fans" ? "home/ic_header_arrow.svg" : "btn_nav_into.png")} width={16} />
  </button>
);
