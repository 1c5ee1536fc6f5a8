import { expect, test, vi } from "vitest";
import { loadPeer } from "./chatApi";
import type { ChatTarget } from "./register";

test("one lost response leaves the chat open, a lost connection closes it", async () => {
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

test("a group never asks for identification, or else the user could not leave it", async () => {
  vi.stubGlobal("fetch", async () => Response.json({ success: true, data: { name: "开黑群", ok: true, need_verify: 1 } }));
  const verify = async (place: Pick<ChatTarget, "type" | "targetId">) =>
    (await loadPeer({ title: "", ...place }, new AbortController().signal)).verify;
  expect(await verify({ type: "private", targetId: 100_010_000 })).toBe(1);
  for (const targetId of [5, 9_500_000]) expect(await verify({ type: "group", targetId })).toBe(0);
});
