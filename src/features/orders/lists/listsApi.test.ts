import { expect, test, vi } from "vitest";
import { askWhole } from "../../../base/requests/ask";
import { PagedList } from "../../../kit/lists/PagedList";
import { pagesOf } from "./listsApi";

vi.mock("../../../base/requests/ask", () => ({ askWhole: vi.fn() }));

test("an order far down the list shows its new state, and the list goes on where it ended", async () => {
  const orders = Array.from({ length: 70 }, (_, index) => ({ oid: 70 - index, stype: "待评价" }));
  vi.mocked(askWhole).mockImplementation((async (_: string, { query }: { query: { before?: number; pages?: number } }) => {
    const rest = orders.filter(({ oid }) => !query.before || oid < query.before);
    const data = rest.slice(0, 20 * (query.pages ?? 1));
    return { data, more: rest.length > data.length, next: data.at(-1)?.oid };
  }) as never);
  const list = new PagedList(new AbortController().signal, pagesOf("sent"), ({ id }) => id);
  await vi.waitFor(() => expect(list.end).toBe("more"));
  await list.more();

  orders.splice(30, 1, { oid: 40, stype: "已完成" });
  orders.unshift({ oid: 71, stype: "待确定" });
  await list.reload();
  expect(list.rows.find(({ id }) => id === 40)?.words).toBe("已完成");
  while (list.end === "more") await list.more();
  expect(list.rows.map(({ id }) => id)).toEqual(orders.map(({ oid }) => oid));
});
