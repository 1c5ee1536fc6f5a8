import { memo, type ReactNode, startTransition, useEffect, useLayoutEffect, useRef, useState } from "react";
import { Virtualizer } from "virtua";
import { scrollerOf } from "./scrollerOf";
import { useTapGuard } from "./useTapGuard";

interface Props<Row> {
  rows: readonly Row[];
  keyOf(row: Row): string | number;
  /** Runs once for each row that comes near, so keep it outside the component and observe changes in it. */
  draw(row: Row): ReactNode;
}

/** The usual height of a row. With a good guess the first draw makes no more rows than it shows. */
const usual = 82;
/** How far beyond the screen rows are drawn, in points. Only from `rest` milliseconds on. */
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
