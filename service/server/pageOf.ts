/** A page of a list, and whether there is a next one. Pages count from 1, which is also the default. */
export function pageOf<Item>(list: readonly Item[], page: string | number | undefined, size: number) {
  const start = (Math.max(1, Math.trunc(Number(page)) || 1) - 1) * size;
  return { rows: list.slice(start, start + size), more: list.length > start + size };
}
