import { expect, test, vi } from "vitest";
import { ask } from "../../base/requests/ask";
import { PagedList } from "../../kit/lists/PagedList";
import { createFriendPageLoader } from "./friendsApi";

vi.mock("../../base/requests/ask", () => ({ ask: vi.fn() }));

test("a group that the user has left disappears from far down the list, and the list goes on where it ended", async () => {
  const groups = Array.from({ length: 70 }, (_, index) => ({ uid: index + 1, name: "晚风" }));
  vi.mocked(ask).mockImplementation((async (_: string, { form }: { form: { page: number; pageSize: number } }) =>
    groups.slice((form.page - 1) * form.pageSize, form.page * form.pageSize)) as never);
  const list = new PagedList(new AbortController().signal, createFriendPageLoader("group"), ({ uid }) => uid);
  await vi.waitFor(() => expect(list.end).toBe("more"));
  await list.more();

  groups.splice(30, 2, { uid: 32, name: "海风" });
  await list.reload();
  expect(list.rows).toHaveLength(40);
  while (list.end === "more") await list.more();
  await list.reload();
  expect(list.rows.map(({ uid, name }) => [uid, name])).toEqual(groups.map(({ uid, name }) => [uid, name]));
});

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
