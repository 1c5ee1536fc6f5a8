import { type RefObject, useLayoutEffect, useRef } from "react";
import { ignoreTaps, reactionMs } from "./ignoreTaps";

/**
 * Where rows have just changed their places, a tap was meant for another one: for a moment they take none. A list that never
 * rests can still be tapped in between.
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
    if (!place || now - at < 2 * reactionMs || !rows.some((row, index) => isOther(row, before[index]))) return;
    last.current.at = now;
    ignoreTaps(place);
  }, [rows]);
}
