/*
 * The screen of room lists, split into open, which makes the model, and View, which draws it. The
 * model holds the lists and, if asked for, a query for the leaders above them; both are bound to
 * the life of the entry. The pager reports a settled tab to the model, whose current type flows
 * back to the pager and to the folding header.
 */
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { getManager, type TabItem } from "../../base/managers";
import { PagedView } from "../../kit/lists/PagedView";
import { keepFresh } from "../../kit/loading/keepFresh";
import { Query } from "../../kit/loading/Query";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import { Picture } from "../../kit/pictures/Picture";
import { Pager } from "../../toolkit/Pager";
import type { Entry } from "../../toolkit/PageStack";
import { FoldingHead } from "./FoldingHead";
import { R } from "./R";
import { RoomListModel } from "./RoomListModel";
import { RoomRow } from "./RoomRow";
import css from "./RoomScreen.module.css";
import type { RoomItem } from "./roomListApi";
import { TopRank } from "./TopRank";
import { loadLeaders } from "./topRankApi";

/**
 * Without showHead no leaders are requested, and View then draws the lists without a folding
 * header. Leaving out tabs selects the model's own set.
 */
export function open(entry: Entry<{ showHead: boolean; tabs?: TabItem[]; title?: string }>) {
  const { args, life } = entry;
  const leaders = args.showHead ? new Query(life, loadLeaders) : undefined;
  const rooms = new RoomListModel(life, args.tabs);
  // Refreshes the leaders and only the list of the current tab; another visited list reloads when
  // the user returns to it.
  keepFresh(entry, () => {
    leaders?.reload();
    rooms.reload();
  });
  return { title: args.title ?? R.string("rank_hot_game"), leaders, rooms };
}

/**
 * Kept outside the component so that each render passes the same function.
 */
const draw = (room: RoomItem) => <RoomRow room={room} />;

export const View = observer(function RoomScreen({ model: { title, leaders, rooms } }: { model: ReturnType<typeof open> }) {
  const pages = useMemo(
    () =>
      rooms.tabs.map(({ type, name }) => ({
        name: type,
        ...(rooms.tabs.length > 1 && { title: name }),
        // The list is fetched inside draw because rooms.list creates it on first use; asking for
        // it while the pages are built would create all of them at once.
        draw: () => (
          <PagedView of={rooms.list(type)} draw={draw} head={<div className={css.top} />} empty={R.string("rank_no_data")} />
        ),
      })),
    [rooms],
  );
  // selectPage can be passed bare, as the model binds its methods to itself.
  const lists = <Pager pages={pages} at={rooms.at} onSettle={rooms.selectPage} />;
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} actions={<Add />} />}>
      {leaders ? (
        <FoldingHead head={<TopRank of={leaders} />} at={rooms.tabs.findIndex(({ type }) => type === rooms.at)}>
          {lists}
        </FoldingHead>
      ) : (
        lists
      )}
    </OverflowScaffold>
  );
});

const Add = () => (
  <button
    type="button"
    className={css.add}
    aria-label={R.string("new_room")}
    onClick={() => getManager("room").openInitOperateDisplay()}
  >
    <Picture src={R.imagePath("add.svg")} />
  </button>
);
