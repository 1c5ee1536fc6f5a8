import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { R } from "../../base/R";
import { PullToRefresh } from "../../toolkit/PullToRefresh";
import { ErrorData } from "./ErrorData";
import { Loading } from "./Loading";
import type { Query } from "./Query";

interface Props<T> {
  of: Query<T>;
  /** Text for an empty list. */
  empty?: string;
  /** Whether the view scrolls by itself, with pull to refresh. */
  pulls?: boolean;
  children(value: T): ReactNode;
}

/** Draws a `Query`: loading, failed with a button to try again, empty, or `children` with the value. */
export const QueryView = observer(function QueryView<T>({ of, empty, pulls, children }: Props<T>) {
  const { answer, reload, refresh, reloading } = of;
  if (answer.is === "loading") return <Loading />;
  if (answer.is === "failed") return <ErrorData message={answer.text} onTap={reload} />;
  const isEmpty = Array.isArray(answer.value) && !answer.value.length;
  const content = isEmpty ? (
    <ErrorData message={empty ?? R.string("base_no_data")} onTap={refresh} empty />
  ) : (
    <Content draw={children} value={answer.value} />
  );
  if (!pulls) return content;
  return (
    <PullToRefresh refreshing={reloading} onRefresh={refresh} isEmpty={isEmpty}>
      {content}
    </PullToRefresh>
  );
});

/** Observes what `draw` reads, so that a change draws only the content again. */
const Content = observer(function Content<T>({ draw, value }: { draw(value: T): ReactNode; value: T }) {
  return draw(value);
});
