import { memo, type ReactNode, type RefObject, useRef, useState } from "react";
import css from "./ChatList.module.css";
import { ScrollSentinel } from "./ScrollSentinel";
import { type RowWindow, rowsPerStep } from "./useRowWindow";

export interface RowsProps<Line extends object> {
  /** Oldest first. A row whose content changes stays the same object. */
  lines: readonly Line[];
  keyOf(line: Line): string | number;
  /** Called once for each row near the view, so it must return an observer. Keep it outside the component, or all rows redraw. */
  draw(line: Line): ReactNode;
  /** Loads the page before the first row. */
  onOlder?: (() => void) | undefined;
  /** How far beyond the view older rows are drawn, in points. Use less for a busy chat, whose rows move often. */
  ahead?: number | undefined;
}

const Row = memo(({ line, draw }: { line: object; draw(line: object): ReactNode }) => (
  <div className={css.line}>{draw(line)}</div>
));

const Rows = memo(
  ({ lines, keyOf, draw }: Pick<RowsProps<object>, "lines" | "keyOf" | "draw">) =>
    lines.map((line) => <Row key={keyOf(line)} line={line} draw={draw} />),
  ({ lines: a }, { lines: b }) => a.length === b.length && a.every((line, at) => line === b[at]),
);

const usualHeight = 44;

interface Props<Line extends object> extends RowsProps<Line> {
  reader: RowWindow<Line>;
  list: RefObject<HTMLElement | null>;
}

/** Draws only the rows near the reader. A gap of their exact height replaces those that he left below. */
export function ChatRows<Line extends object>({ reader, list, lines, keyOf, draw, onOlder, ahead = 1200 }: Props<Line>) {
  const rows = useRef<HTMLDivElement>(null);
  const [heights] = useState(() => new WeakMap<Line, number>());
  const { last, drawn, start, end, newest } = reader;
  const [first, next] = [lines[start], lines[end]];

  /** Draws more rows at one end, and drops those more than twice `ahead` away from the view. */
  const goOn = (older: number, newer: number) => {
    const view = list.current?.getBoundingClientRect();
    if (!view?.height) return;
    let [from, to] = [start - older, Math.min(newest, end + newer)];
    for (const [at, row] of [...(rows.current?.children ?? [])].entries()) {
      const [line, { top, bottom, height }] = [lines[start + at], row.getBoundingClientRect()];
      if (line) heights.set(line, height);
      if (bottom < view.top - 2 * ahead) from = start + at + 1;
      if (last && top > view.bottom + 2 * ahead) to = Math.min(to, start + at);
    }
    reader.drawFrom(from, to);
  };
  const onNearTop = () => {
    if (!start) onOlder?.();
    goOn(rowsPerStep, 0);
  };

  const emptied = lines.slice(end, newest).reduce((sum, line) => sum + (heights.get(line) ?? usualHeight), 0);
  return (
    <div className={css.lines} data-lines>
      {(start > 0 || onOlder) && (
        <ScrollSentinel
          key={start && !last ? `newest ${drawn}` : first && keyOf(first)}
          margin={ahead}
          height={start * usualHeight}
          onNear={onNearTop}
        />
      )}
      <div ref={rows}>
        <Rows
          lines={lines.slice(start, end)}
          keyOf={keyOf as (line: object) => string | number}
          draw={draw as (line: object) => ReactNode}
        />
      </div>
      {end < newest && next && (
        <ScrollSentinel key={`end ${keyOf(next)}`} margin={ahead} height={emptied} onNear={() => goOn(0, rowsPerStep)} />
      )}
    </div>
  );
}
