/*
 * Draws the first page from BootModel: the opened tabs in one frame and the tab bar with it. A tap
 * goes back to the model, whose changed state makes these observers draw again.
 */
import { observer } from "mobx-react-lite";
import { Util } from "../../base/phone/Util";
import { BottomTabBar } from "../../kit/page/BottomTabBar";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import { SectionView } from "../../kit/page/SectionView";
import type { Entry } from "../../toolkit/PageStack";
import { MessageUnreadWidget } from "../MessageUnreadWidget";
import { R } from "../R";
import { BootModel } from "./BootModel";
import css from "./BootScreen.module.css";
import { tabNames } from "./tabs";

export const open = (entry: Entry<object>) => new BootModel(entry);

export const View = observer(function BootScreen({ model }: { model: BootModel }) {
  const { names, at, pages } = model;
  return (
    <OverflowScaffold bottomNavigationBar={<Bar model={model} />} barFirst>
      <div className={css.tabs}>
        {names.map((name) => {
          // A tab that was not opened yet, or that a logout removed, has no page and draws
          // nothing.
          const page = pages.get(name);
          // An opened tab stays mounted and is only marked as hidden, so its component state
          // survives a change of tabs.
          return (
            page && (
              <section key={name} className={css.tab} data-hidden={name === at ? undefined : ""}>
                <SectionView of={page} />
              </section>
            )
          );
        })}
      </div>
    </OverflowScaffold>
  );
});

/**
 * An observer of its own, so a new unread count redraws the bar and not the tabs. Taking tap out
 * of the model works because BootModel binds its methods.
 */
const Bar = observer(function Bar({ model: { names, at, tap, unread } }: { model: BootModel }) {
  // until the service has told which tabs are hidden, all keep their place, so that none moves under a finger
  const items = (Util.isVerifyKnown ? names : tabNames).map((name) => ({
    name,
    isAwaited: !names.includes(name),
    label: R.string(`tab_${name}`),
    icon: R.imagePath(`${name}.svg`),
    selectedIcon: R.imagePath(`${name}_on.svg`),
    badge: name === "message" && at !== name && <MessageUnreadWidget count={unread.count} />,
  }));
  return <BottomTabBar items={items} at={at} onTap={tap} />;
});
