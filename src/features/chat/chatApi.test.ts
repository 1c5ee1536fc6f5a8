import { expect, test, vi } from "vitest";
import { loadPeer } from "./chatApi";

test("one lost answer silences nobody, a line that is gone does", async () => {
  const answers = [undefined, { name: "北岛", _friend: 1, _defend: 0, _fans: 1 }];
  vi.stubGlobal("fetch", async () => {
    const data = answers.shift();
    if (!data) throw new TypeError("Failed to fetch");
    return Response.json({ success: true, data });
  });
  const load = () => loadPeer({ type: "private", targetId: 7, title: "" }, new AbortController().signal);
  expect(await load()).toMatchObject({ name: "北岛", closed: undefined });
  await expect(load()).rejects.toThrow("网络请求错误，暂无法发言");
});
