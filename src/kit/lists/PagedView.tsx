import { observer } from "mobx-react-lite";
import type { ReactElement, ReactNode } from "react";
import { R } from "../../base/R";
import { PullToRefresh } from "../../toolkit/PullToRefresh";
import { VirtualList } from "../../toolkit/VirtualList";
import { ErrorData } from "../loading/ErrorData";
import { Loading } from "../loading/Loading";
import type { PagedList } from "./PagedList";
import css from "./PagedView.module.css";

interface Props<Row extends object> {
  of: PagedList<Row>;
  /** Called once for each row near the visible part. Keep it outside the component, or all rows are drawn again. */
  draw(row: Row): ReactNode;
  /** Shown if there are no rows: a text or an element. */
  empty?: string | ReactElement;
  /** Shown above the rows, and scrolls with them. */
  head?: ReactNode;
  /** Shown below the last row. */
  foot?: ReactNode;
}

/** Draws a `PagedList` with pull to refresh and its loading, empty and failed states. */
export const PagedView = observer(function PagedView<Row extends object>({ of: list, draw, empty, head, foot }: Props<Row>) {
  const { answer, rows, end, keyOf, reloading, refresh, reload, more } = list;
  if (answer.is === "loading") return <Loading />;
  if (answer.is === "failed") return <ErrorData message={answer.text} onTap={reload} />;
  return (
    <PullToRefresh refreshing={reloading} onRefresh={refresh} onMore={end === "more" ? more : undefined} isEmpty={!rows.length}>
      {head}
      {rows.length > 0 ? (
        <VirtualList rows={rows} keyOf={keyOf} draw={draw} />
      ) : (
        end === "last" && <Empty shows={empty} onTap={refresh} />
      )}
      {end === "last" && rows.length > 0 && foot}
      {end === "loading" && (
        <div className={css.end}>
          <Loading />
        </div>
      )}
      {end === "failed" && (
        <button type="button" className={css.end} onClick={more}>
          {R.string("base_tap_retry")}
        </button>
      )}
    </PullToRefresh>
  );
});

const Empty = ({ shows = R.string("base_no_data"), onTap }: { shows: string | ReactElement | undefined; onTap(): unknown }) =>
  typeof shows === "string" ? <ErrorData message={shows} onTap={onTap} empty /> : shows;
