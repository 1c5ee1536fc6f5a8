/*
 * Tests the download, check and storage of gift archives against a fake cache and a fake network.
 * `sent` queues the network's answers, an archive or an error status, and `kept` holds what was
 * stored. Counting the calls of `fetched` shows whether a gift came from the network or from the
 * device.
 */
import { strToU8, zipSync } from "fflate";
import { beforeEach, expect, test, vi } from "vitest";
import { cacheGiftWithTry, readGiftArchive } from "./giftArchive";

const boot = { fr: 30, ip: 0, op: 60, layers: [], assets: [{ id: "thing", u: "images/", p: "thing.webp" }] };
const good = zipSync({
  "./boot.json": strToU8(JSON.stringify(boot)),
  "images/thing.webp": strToU8("picture"),
  "../x": strToU8("x"),
});
/**
 * Keeps the length and the first four bytes, so it passes the size check and fails only when it is
 * unpacked.
 */
const noise = good.map((byte, index) => (index < 4 ? byte : 7));
/**
 * Ends at frame 0, where it also starts, so it has no length.
 */
const still = zipSync({ "boot.json": strToU8(JSON.stringify({ ...boot, op: 0 })) });

const kept = new Map<string, Response>();
const cache = {
  // A response's body can be read only once, hence the clone.
  match: async (url: string) => kept.get(url)?.clone(),
  put: async (url: string, answer: Response) => void kept.set(url, answer),
};
const sent: (Uint8Array | number)[] = [];
const fetched = vi.fn(async () => {
  const next = sent.shift() ?? 404;
  return typeof next === "number" ? new Response("", { status: next }) : new Response(next as Uint8Array<ArrayBuffer>);
});

beforeEach(() => {
  kept.clear();
  fetched.mockClear();
  vi.stubGlobal("caches", { open: async () => cache });
  vi.stubGlobal("fetch", fetched);
  vi.spyOn(console, "warn").mockImplementation(() => {});
});

test("a broken archive of the right size is loaded again, and parallel calls share the download", async () => {
  sent.push(noise, good);
  expect(await Promise.all([cacheGiftWithTry(7, good.length), cacheGiftWithTry(7, good.length)])).toEqual([true, true]);
  expect(await cacheGiftWithTry(7, good.length)).toBe(true);
  // One download for the noise and one for the good archive: the parallel calls share both, and
  // the third call finds the stored file.
  expect(fetched).toHaveBeenCalledTimes(2);
  const { data, images } = await readGiftArchive(7);
  expect([data, [...images.keys()]]).toEqual([boot, ["images/thing.webp"]]);
});

test("a full phone plays a gift from memory, and downloads it once", async () => {
  // Gift 8 stays in the module's memory after this test, as `beforeEach` empties only the cache,
  // so the other tests use gift 7.
  vi.spyOn(cache, "put").mockRejectedValue(new DOMException("", "QuotaExceededError"));
  sent.push(good);
  expect([await cacheGiftWithTry(8, good.length), await cacheGiftWithTry(8, good.length)]).toEqual([true, true]);
  expect([(await readGiftArchive(8)).data, fetched.mock.calls.length]).toEqual([boot, 1]);
});

test.each([
  ["of another size", good, good.length + 1],
  ["whose animation never ends", still, still.length],
  ["that is missing", 404, 100],
])("an archive %s is given up after three downloads", async (_, archive, size) => {
  sent.push(archive, archive, archive);
  expect(await cacheGiftWithTry(7, size)).toBe(false);
  expect([fetched.mock.calls.length, kept.size]).toEqual([3, 0]);
});
