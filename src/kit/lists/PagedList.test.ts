import { expect, test, vi } from "vitest";
import { PagedList } from "./PagedList";

interface Row {
  id: number;
  name?: string;
}
const ids = (list: PagedList<Row>) => list.rows.map(({ id }) => id);

/** A service with three rows a page, which may change. Between `hold` and `release` its responses wait. */
function make(rows: Row[]) {
  const world = { rows, asked: [] as number[], fails: false };
  let open = () => {};
  let gate = Promise.resolve();
  const hold = () => void (gate = new Promise((done) => (open = done)));
  const load = async (page: number) => {
    world.asked.push(page);
    const answer = {
      rows: world.rows.slice(page * 3 - 3, page * 3).map((row) => ({ ...row })),
      more: world.rows.length > page * 3,
    };
    await gate;
    if (world.fails) throw new Error("网络异常");
    return answer;
  };
  const list = new PagedList<Row>(new AbortController().signal, load, ({ id }) => id);
  return { world, list, hold, release: () => open() };
}
const row = (id: number): Row => ({ id });

test("a list shows each row of the service once when a refresh overlaps with the next page", async () => {
  const { world, list, hold, release } = make([1, 2, 3, 4, 5, 6, 7, 8].map(row));
  await vi.waitFor(() => expect(list.end).toBe("more"));
  await list.more();
  const first = list.rows[0];
  expect(ids(list)).toEqual([1, 2, 3, 4, 5, 6]);

  hold();
  const late = list.more();
  world.rows = [0, 1, 2, 3, 4, 5, 6, 7, 8].map(row);
  const pulled = list.refresh();
  release();
  await Promise.all([late, pulled]);
  expect(ids(list)).toEqual([0, 1, 2]);
  expect(list.rows[1]).toBe(first);
  await list.more();
  await list.more();
  expect(ids(list)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8]);
  expect(list.end).toBe("last");
});

test("a reload keeps the rows of later pages, and no row is missed after one was removed", async () => {
  const { world, list } = make([1, 2, 3, 4, 5, 6, 7].map(row));
  await vi.waitFor(() => expect(list.end).toBe("more"));
  await list.more();
  world.rows = [9, 1, 2, 3, 4, 5, 6, 7].map(row);
  await list.reload();
  expect(ids(list)).toEqual([9, 1, 2, 3, 4, 5, 6]);

  const gone = list.rows[4] as Row;
  world.rows = world.rows.filter(({ id }) => id !== gone.id);
  list.remove(gone);
  while (list.end === "more") await list.more();
  expect(ids(list)).toEqual([9, 1, 2, 3, 5, 6, 7]);
});

test.each([
  ["an empty page", [[row(1)], []]],
  ["a repeated page", [[row(1)], [row(1)]]],
])("%s ends the list, although `more` is true, and rows that come later can still be loaded", async (_, pages) => {
  const load = async (page: number) => ({ rows: pages[page - 1] ?? [], more: true });
  const list = new PagedList<Row>(new AbortController().signal, load, ({ id }) => id);
  await vi.waitFor(() => expect(list.end).toBe("more"));
  await list.more();
  expect([ids(list), list.end]).toEqual([[1], "last"]);
  pages[1] = [row(2)];
  await list.more();
  expect([ids(list), list.end]).toEqual([[1, 2], "more"]);
  pages[0] = [];
  await list.reload();
  expect([ids(list), list.end]).toEqual([[], "last"]);
});

test("a failed page can be loaded again, and a failed refresh keeps the rows", async () => {
  const { world, list } = make([1, 2, 3, 4].map(row));
  await vi.waitFor(() => expect(list.end).toBe("more"));
  world.fails = true;
  await list.more();
  expect(list.end).toBe("failed");
  await list.refresh();
  expect(ids(list)).toEqual([1, 2, 3]);
  world.fails = false;
  await list.more();
  expect(ids(list)).toEqual([1, 2, 3, 4]);
});
