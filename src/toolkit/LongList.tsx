import { memo, type ReactNode, useLayoutEffect, useRef } from "react";
import { Virtualizer } from "virtua";
import { scrollerOf } from "./scrollerOf";

interface Props<Row> {
  rows: readonly Row[];
  keyOf(row: Row): string | number;
  /** Runs once for each row that comes near, so keep it outside the component; what changes in a row is observed in there. */
  draw(row: Row): ReactNode;
}

const Line = memo(({ row, draw }: { row: unknown; draw(row: unknown): ReactNode }) => draw(row));

/**
 * Thousands of rows, each as high as it likes. Only those near the screen exist.
 * It begins where its scroller begins: what stands above the rows is the first of them.
 */
export function LongList<Row>({ rows, keyOf, draw }: Props<Row>) {
  const place = useRef<HTMLDivElement>(null);
  const scroller = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    scroller.current = place.current && scrollerOf(place.current);
  }, []);
  return (
    <div ref={place}>
      <Virtualizer data={rows} scrollRef={scroller}>
        {(row) => <Line key={keyOf(row)} row={row} draw={draw as (row: unknown) => ReactNode} />}
      </Virtualizer>
    </div>
  );
}
