import { expect, test, vi } from "vitest";
import { appSockets } from "../../server/clientSockets";
import { keepToContract } from "../../server/plain";
import { createTestUser } from "../../server/testClient";
import { afterCommit } from "../../world/kept/run";
import "./matchApi";

test("a user who was disconnected when players were found learns of them with his next request", async () => {
  keepToContract();
  const [ann, ben] = [createTestUser(), createTestUser()];
  const lines = new Set([ben.me.uid]);
  const told: number[] = [];
  vi.spyOn(appSockets, "of").mockImplementation((uid) => {
    const send = () => afterCommit(() => told.push(uid));
    return lines.has(uid) ? ([{ send }] as never) : [];
  });
  const look = ({ ask }: typeof ann, wish = "") =>
    ask("match/match", new URLSearchParams({ top_category: "1", is_modify: "0", sub_category: wish, third_category: wish }));
  for (const one of [ann, ben]) await look(one, "10");
  lines.add(ann.me.uid);
  expect(await look(ann)).toMatchObject({ success: false, error: "matching" });
  await vi.waitFor(() => expect(told).toContain(ann.me.uid));
});
