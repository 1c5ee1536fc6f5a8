import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { getManager, hasManager, type TabItem } from "../../base/managers";
import { BaseAppBar } from "../../kit/BaseAppBar";
import { OverflowScaffold } from "../../kit/OverflowScaffold";
import { PagedView } from "../../kit/PagedView";
import { Picture } from "../../kit/Picture";
import { Pager } from "../../toolkit/Pager";
import type { Entry } from "../../toolkit/PageStack";
import { R } from "./R";
import { RoomListModel } from "./RoomListModel";
import { RoomRow } from "./RoomRow";
import css from "./RoomScreen.module.css";
import type { RoomItem } from "./roomListApi";

export const open = ({ life, args }: Entry<{ tabs?: TabItem[]; title?: string }>) => ({
  title: args.title ?? R.string("rank_hot_game"),
  rooms: new RoomListModel(life, args.tabs),
});

const draw = (room: RoomItem) => <RoomRow room={room} />;

export const View = observer(function RoomScreen({ model: { title, rooms } }: { model: ReturnType<typeof open> }) {
  const pages = useMemo(
    () =>
      rooms.tabs.map(({ type, name }) => ({
        name: type,
        ...(rooms.tabs.length > 1 && { title: name }),
        draw: () => (
          <PagedView of={rooms.list(type)} draw={draw} head={<div className={css.top} />} empty={R.string("rank_no_data")} />
        ),
      })),
    [rooms],
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} actions={hasManager("room", "openInitOperateDisplay") && <Add />} />}>
      <Pager pages={pages} at={rooms.at} onSettle={rooms.settle} />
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
