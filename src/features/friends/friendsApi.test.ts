import { expect, test, vi } from "vitest";
import { ask } from "../../base/requests/ask";
import { PagedList } from "../../kit/lists/PagedList";
import { createFriendPageLoader } from "./friendsApi";

vi.mock("../../base/requests/ask", () => ({ ask: vi.fn() }));

test.each([
  ["group", 70, 1],
  ["fans", 1070, 2],
] as const)(
  "a row that is gone disappears from far down the list of %s, and few requests reload it (rows: %i, requests: %i)",
  async (type, size, requests) => {
    const sent = Array.from({ length: size }, (_, index) => ({ uid: index + 1, name: "晚风" }));
    const asked = vi
      .mocked(ask)
      .mockImplementation((async (_: string, { form }: { form: { page: number; pageSize: number } }) =>
        sent.slice((form.page - 1) * form.pageSize, form.page * form.pageSize)) as never);
    const list = new PagedList(new AbortController().signal, createFriendPageLoader(type), ({ uid }) => uid);
    await vi.waitFor(() => expect(list.end).toBe("more"));
    await list.more();

    sent.splice(30, 2, { uid: 32, name: "海风" });
    await list.reload();
    expect(list.rows).toHaveLength(40);
    while (list.end === "more") await list.more();
    asked.mockClear();
    for (const times of [1, 2]) {
      await list.reload();
      expect(asked).toHaveBeenCalledTimes(times * requests);
    }
    expect(list.rows.map(({ uid, name }) => [uid, name])).toEqual(sent.map(({ uid, name }) => [uid, name]));
  },
);

test("a reload sends no more requests than before if the service repeats its last page", async () => {
  const asked = vi.mocked(ask).mockClear();
  asked.mockResolvedValue([{ uid: 7 }] as never);
  const list = new PagedList(new AbortController().signal, createFriendPageLoader("follow"), ({ uid }) => uid);
  await vi.waitFor(() => expect(list.end).toBe("more"));
  for (const count of [2, 4, 6]) {
    while (list.end === "more") await list.more();
    expect(asked).toHaveBeenCalledTimes(count);
    await list.reload();
  }
});
