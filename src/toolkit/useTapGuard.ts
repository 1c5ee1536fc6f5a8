import { type RefObject, useLayoutEffect, useRef } from "react";
import { ignoreTaps, userReactionMs } from "./ignoreTaps";

/**
 * Ignores taps for a moment after rows have changed places, as they were meant for
 * another row. A list that changes all the time can still be tapped in between.
 */
export function useTapGuard<Row>(
  list: RefObject<HTMLElement | null>,
  rows: readonly Row[],
  keyOf: (row: Row) => string | number,
) {
  const last = useRef({ rows, at: Number.NEGATIVE_INFINITY });
  useLayoutEffect(() => {
    const { rows: before, at } = last.current;
    last.current.rows = rows;
    const isOther = (row: Row, old: Row | undefined) => old !== undefined && old !== row && keyOf(old) !== keyOf(row);
    const now = performance.now();
    const { current: place } = list;
    if (!place || now - at < 2 * userReactionMs || !rows.some((row, index) => isOther(row, before[index]))) return;
    last.current.at = now;
    ignoreTaps(place);
  }, [rows]);
}
