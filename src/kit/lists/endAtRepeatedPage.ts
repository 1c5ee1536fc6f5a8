import type { PageOf } from "./PagedList";

/** Loads a page. Pages count from 1. */
export type LoadPage<Row> = (page: number, signal: AbortSignal) => Promise<PageOf<Row>>;

/** Ends a list when a page repeats the last one, as services without pages send the same rows again. */
export function endAtRepeatedPage<Row>(load: LoadPage<Row>, keyOf: (row: Row) => string | number): LoadPage<Row> {
  let last = { page: 0, brings: "" };
  return async (page, signal) => {
    const answer = await load(page, signal);
    if (signal.aborted) return answer;
    const brings = answer.rows.map(keyOf).join();
    if (last.page > 0 && page > last.page && brings === last.brings) return { ...answer, rows: [], more: false };
    last = { page, brings };
    return answer;
  };
}
