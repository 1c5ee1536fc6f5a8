import { expect, test, vi } from "vitest";
import { bePlain } from "../../server/plain";
import { somebody } from "../../server/testClient";
import { appWires } from "../../server/wires";
import { onceWritten } from "../../world/kept/run";
import "./matchApi";

test("whose line was away while players were found hears of them when he asks anew, also where each thing is told once", async () => {
  bePlain();
  const [ann, ben] = [somebody(), somebody()];
  const lines = new Set([ben.me.uid]);
  const told: number[] = [];
  vi.spyOn(appWires, "of").mockImplementation((uid) => {
    const send = () => onceWritten(() => told.push(uid));
    return lines.has(uid) ? ([{ send }] as never) : [];
  });
  const look = ({ ask }: typeof ann, wish = "") =>
    ask("match/match", new URLSearchParams({ top_category: "1", is_modify: "0", sub_category: wish, third_category: wish }));
  for (const one of [ann, ben]) await look(one, "10");
  lines.add(ann.me.uid);
  expect(await look(ann)).toMatchObject({ success: false, error: "matching" });
  await vi.waitFor(() => expect(told).toContain(ann.me.uid));
});
