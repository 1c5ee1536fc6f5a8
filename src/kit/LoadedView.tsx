import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { R } from "../base/R";
import { ErrorData } from "./ErrorData";
import type { Loaded } from "./Loaded";
import { Loading } from "./Loading";

interface Props<T> {
  of: Loaded<T>;
  /** What an empty list says. */
  empty?: string;
  children(value: T): ReactNode;
}

/** Waiting, failed with a way to try again, empty, or what `children` draws. */
export const LoadedView = observer(function LoadedView<T>({ of: { answer, reload }, empty, children }: Props<T>) {
  if (answer.is === "loading") return <Loading />;
  if (answer.is === "failed") return <ErrorData message={answer.text} onTap={reload} />;
  if (Array.isArray(answer.value) && !answer.value.length) {
    return <ErrorData message={empty ?? R.string("base_no_data")} onTap={reload} empty />;
  }
  return <Content draw={children} value={answer.value} />;
});

/** Observes what the content reads, so that a change in it draws only it anew. */
const Content = observer(function Content<T>({ draw, value }: { draw(value: T): ReactNode; value: T }) {
  return draw(value);
});
