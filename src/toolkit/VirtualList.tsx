import { memo, type ReactNode, startTransition, useEffect, useLayoutEffect, useRef, useState } from "react";
import { Virtualizer } from "virtua";
import { scrollerOf } from "./scrollerOf";
import { useTapGuard } from "./useTapGuard";

interface Props<Row> {
  rows: readonly Row[];
  keyOf(row: Row): string | number;
  /** Called once for each row near the view, so it must return an observer. Keep it outside the component, or all rows redraw. */
  draw(row: Row): ReactNode;
}

/** The estimated height of a row, so that the first draw makes no more rows than the screen shows. */
const usual = 82;
/** How far beyond the screen rows are drawn, in points. Not in the first `rest` ms, to show the list sooner. */
const ahead = 200;
const rest = 300;

const Line = memo(({ row, draw }: { row: unknown; draw(row: unknown): ReactNode }) => draw(row));

/**
 * A list of thousands of rows of any height, of which only those
 * near the screen exist. Content above it may change its height.
 */
export function VirtualList<Row>({ rows, keyOf, draw }: Props<Row>) {
  const place = useRef<HTMLDivElement>(null);
  const scroller = useRef<HTMLElement>(null);
  const [above, setAbove] = useState(0);
  const [buffer, setBuffer] = useState(0);
  useEffect(() => {
    const timer = setTimeout(() => startTransition(() => setBuffer(ahead)), rest);
    return () => clearTimeout(timer);
  }, []);
  useLayoutEffect(() => {
    const list = place.current;
    const parent = list?.parentElement;
    const around = list && scrollerOf(list);
    scroller.current = around;
    if (!parent || !around) return;
    const measure = () => {
      if (!around.clientHeight) return; // a covered page has no sizes
      setAbove(Math.round(list.getBoundingClientRect().top - around.getBoundingClientRect().top + around.scrollTop));
    };
    const watch = new ResizeObserver(measure);
    watch.observe(parent);
    return () => watch.disconnect();
  }, []);
  useTapGuard(place, rows, keyOf);
  return (
    <div ref={place}>
      <Virtualizer data={rows} scrollRef={scroller} startMargin={above} itemSize={usual} bufferSize={buffer}>
        {(row) => <Line key={keyOf(row)} row={row} draw={draw as (row: unknown) => ReactNode} />}
      </Virtualizer>
    </div>
  );
}
