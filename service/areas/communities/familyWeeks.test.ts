import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, test, vi } from "vitest";

afterEach(() => vi.useRealTimers());

const day = 86_400_000;

test("a family with active members is kept after a week, also if the service was down", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "setTimeout", "clearTimeout", "Date"] });
  const folder = mkdtempSync(join(tmpdir(), "quorin-"));
  const begin = Date.now();
  /** Restarts the service with the same data, some days after the beginning. */
  const startOn = async (days: number) => {
    vi.clearAllTimers();
    vi.setSystemTime(begin + days * day);
    vi.resetModules();
    const { openWorld } = await import("../../world/kept");
    const { accounts } = await import("../../world/accounts");
    const { presence } = await import("../../world/presence");
    const { groups } = await import("../chat/groups");
    const { foundFamily } = await import("./families");
    const { handleUpload } = await import("../../world/uploads");
    await openWorld(folder);
    await vi.advanceTimersByTimeAsync(1);
    return { accounts, presence, groups, foundFamily, handleUpload };
  };
  const { accounts, groups, foundFamily, handleUpload } = await startOn(0);
  const founder = accounts.create({ title: 5, idcard: 3 });
  const uids = [founder, ...Array.from({ length: 4 }, () => accounts.create())].map(({ uid }) => uid);
  handleUpload("fleet", founder, { name: "cover.jpg", width: 1, height: 1 });
  const id = foundFamily(founder, { prefix: "WIND", name: "晚风", icon: "cover.jpg" });
  groups.join(id, ...uids);
  await vi.advanceTimersByTimeAsync(1);
  const { presence } = await startOn(3);
  for (const uid of uids) presence.see(uid);
  await vi.advanceTimersByTimeAsync(1);

  const isThereAfter = async (days: number) => {
    const { groups } = await startOn(days);
    await vi.advanceTimersByTimeAsync(day / 100);
    return groups.get(id) !== undefined;
  };
  expect(await isThereAfter(6.995)).toBe(true); // the members were online this week
  expect(await isThereAfter(30)).toBe(true); // nobody could come online while the service was down
  expect(await isThereAfter(36.995)).toBe(false);
});
