import type { PageOf } from "./PagedList";

/** Pages count from 1. */
export type LoadPage<Row> = (page: number, signal: AbortSignal) => Promise<PageOf<Row>>;

/** Services that know no pages send their last one again for all that would follow: nothing is there, and nothing comes. */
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
