/*
 * Shows a category's companions in a pager with one page for each sorting. Each page takes its
 * `PagedList` from the model, which creates it on first use. Only the "multiple" page is wrapped
 * in `Watched`, which passes the visible rows to `model.exposure`.
 */
import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useMemo, useRef } from "react";
import { type CompanionSorting, companionSortings } from "../../../../wire/companions";
import { EndOfList } from "../../../kit/lists/EndOfList";
import { PagedView } from "../../../kit/lists/PagedView";
import { Pager } from "../../../toolkit/Pager";
import { R } from "../R";
import type { CompanionListsModel } from "./CompanionListsModel";
import type { Companion } from "./companionsApi";
import { ListItemWidget, rowHeight } from "./ListItemWidget";
import css from "./ListScreen.module.css";

/** The companions of one category. */
export const ListScreen = observer(function ListScreen({ model }: { model: CompanionListsModel }) {
  // Keeps the same pages and `draw` functions until another model comes.
  const pages = useMemo(
    () =>
      companionSortings.map((rank, index) => ({
        name: rank,
        title: R.array("page_configs")[index] ?? "",
        draw: () => <List model={model} rank={rank} />,
      })),
    [model],
  );
  // `onAgain` uses `selectPage` too, so choosing "switch" again reopens the filter choice.
  return (
    <div className={css.lists}>
      <Pager pages={pages} at={model.at} onSettle={model.selectPage} onAgain={model.selectPage} />
    </div>
  );
});

const draw = (who: Companion) => <ListItemWidget who={who} />;

const List = observer(function List({ model, rank }: { model: CompanionListsModel; rank: CompanionSorting }) {
  // For "switch" this reads `model.filter`, so a newly applied filter draws this page again with
  // that filter's own list.
  const list = model.list(rank);
  const view = <PagedView of={list} draw={draw} empty={R.string("no_matched_user_was_found")} foot={<EndOfList />} />;
  if (rank !== "multiple") return view;
  return (
    <Watched rows={list.rows} onSee={(rows) => model.exposure.see(rows)}>
      {view}
    </Watched>
  );
});

interface WatchedProps {
  rows: readonly Companion[];
  onSee(rows: readonly Companion[]): void;
  children: ReactNode;
}

/** Reports which rows are visible. All have the same height, so none needs an observer of its own. */
function Watched({ rows, onSee, children }: WatchedProps) {
  const place = useRef<HTMLDivElement>(null);
  const look = () => {
    // Without an element both values are 0, which gives an empty slice.
    const { scrollTop = 0, clientHeight = 0 } = place.current?.firstElementChild ?? {};
    const high = rowHeight();
    // Includes rows that are partly visible. With a height of 106, a `scrollTop` of 250 and a
    // `clientHeight` of 600, it takes indexes 2 to 8. The `Math.max` keeps a negative `scrollTop`
    // from counting from the end of the array.
    onSee(rows.slice(Math.max(0, Math.floor(scrollTop / high)), Math.ceil((scrollTop + clientHeight) / high)));
  };
  // New rows can come into sight without any scrolling.
  useEffect(look, [rows]);
  // The element that scrolls is inside, and scroll events don't bubble, hence the capture handler.
  return (
    <div ref={place} className={css.watched} onScrollCapture={look}>
      {children}
    </div>
  );
}
