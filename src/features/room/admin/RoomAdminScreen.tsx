/*
 * Shows the lists about a room as tabs of a pager, under a bar that depends on the user's rights
 * and on the tab. `open` makes the RoomAdminModel, and the view turns the model's tabs into pages.
 * When a page settles, `selectPage` tells the model, which opens or refreshes the list that `Tab`
 * then draws.
 */
import { observer } from "mobx-react-lite";
import { useMemo, useState } from "react";
import { showError } from "../../../kit/dialogs/Toast";
import { PagedView } from "../../../kit/lists/PagedView";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Loading } from "../../../kit/loading/Loading";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { RankingPrivacySwitch } from "../../../kit/people/RankingPrivacySwitch";
import { Picture } from "../../../kit/pictures/Picture";
import { Pager } from "../../../toolkit/Pager";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { openGuardOptions } from "../guard/openGuardOptions";
import { R } from "./R";
import { type IndexedRow, RoomAdminModel } from "./RoomAdminModel";
import css from "./RoomAdminScreen.module.css";
import { adminRows } from "./rows/rows";
import type { AdminTabName } from "./tabsFor";

/**
 * "sweet" and "defend" share a title. In the rooms that admin.test.ts covers, the tabs contain one
 * or the other, not both.
 */
const titles = {
  online: "room_tab_item_online",
  package: "room_tab_item_package",
  log: "room_tab_item_log",
  admin: "room_tab_item_admin",
  week: "room_tab_item_week",
  charm_week: "room_tab_item_beauty",
  sweet: "room_tab_item_defend",
  defend: "room_tab_item_defend",
  vip: "room_tab_item_vip",
  forbidden: "room_tab_item_forbin",
} as const;

export function open(entry: Entry<{ rid: number; pos?: number }>) {
  const model = new RoomAdminModel(entry);
  // Looks up the current tab at each call, so it is the list in view that reloads, and not the one
  // that was in view at the start.
  keepFresh(entry, () => model.lists.get(model.at)?.reload());
  return model;
}

export const View = observer(function RoomAdminScreen({ model }: { model: RoomAdminModel }) {
  const { tabs, at, selectPage, room, hiding } = model;
  // The joined names compare by content, while a new array of the same tabs would count as a
  // change. They decide when the pages are built again, and as the key of the Pager they make it
  // start afresh when rights add or remove a tab.
  const names = tabs.join();
  const pages = useMemo(
    () => tabs.map((name) => ({ name, title: R.string(titles[name]), draw: () => <Tab key={name} name={name} model={model} /> })),
    [names],
  );
  // False or undefined adds no props when it is spread below, so the action appears only on the
  // "defend" tab of the room that the user is in.
  const guards = room && at === "defend";
  const bar = (
    <BaseAppBar
      leading={<Close />}
      title={R.string(room && room.purview !== "normal" ? "room_manage" : "roon_rank_list")}
      {...(guards && { actionTitle: R.string("room_open_protect"), onPressed: () => openGuardOptions(room, 3).catch(showError) })}
    />
  );
  const foot = hiding.isOffered && (
    <div className={css.foot}>
      <RankingPrivacySwitch of={hiding} />
    </div>
  );
  return (
    <OverflowScaffold appBar={bar} bottomNavigationBar={foot}>
      <div className={css.page}>
        <Pager key={names} pages={pages} at={at} onSettle={(name) => selectPage(name as AdminTabName)} />
      </div>
    </OverflowScaffold>
  );
});

const Close = () => (
  <button type="button" className={css.close} aria-label={R.string("base_close")} onClick={() => stack.back()}>
    <Picture src={R.imagePath("close.svg")} />
  </button>
);

/**
 * A page that has not been opened yet has no list in the model and shows the loading sign until
 * `selectPage` opens it.
 */
const Tab = observer(function Tab({ name, model }: { name: AdminTabName; model: RoomAdminModel }) {
  // State keeps one `draw` function for as long as the tab exists, so PagedView gets the same prop
  // at each render. The name can be read once, because each Tab has its name as key.
  const [draw] = useState(() => {
    const Row = adminRows[name];
    return (row: IndexedRow) => <Row row={row as never} model={model} />;
  });
  const list = model.lists.get(name);
  return list ? <PagedView of={list} draw={draw} /> : <Loading />;
});
