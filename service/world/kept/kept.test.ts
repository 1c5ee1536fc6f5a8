/*
 * Tests persistent Maps, `DiskTable` and ids together, first in memory alone and then through
 * `openWorld` on temporary folders. The disk tests import the index again after `vi.resetModules`,
 * so that a start has fresh module state, like a new process. Maps must be created before
 * `openWorld`, which refuses later ones. Changes reach the journal only when a microtask ends the
 * run, so the restart test awaits a resolved promise before it damages the files.
 */
import { mkdtempSync, openSync, readdirSync, rmSync, writeFileSync, writeSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, expect, test, vi } from "vitest";
import { afterCommit, DiskTable, nextId, persistentMap, transaction } from ".";

interface Purse {
  money: number;
  words: string[];
}

afterEach(() => vi.useRealTimers());

test("an error undoes changes and pushes, but not ids that were given", async () => {
  const purses = persistentMap<number, Purse>("purses");
  const bags = persistentMap<number, Map<string, number>>("bags");
  const bills = new DiskTable<number>("bills");
  const ann = purses.add(1, { money: 5, words: ["a", "b", "c"] });
  bags.getOrCreateMap(1).set("rose", 2);
  bills.put(7, 1, 1);
  const all = () => JSON.stringify([[...purses], [...(bags.get(1) ?? [])], bills.after(1, 0)]);
  const before = all();
  const left: string[] = [];

  const given: number[] = [];
  const fail = () => {
    given.push(nextId("bill"));
    // The inner transaction succeeds and hands its undo to the outer one, so the later error still
    // brings the money from 0 back to 5.
    transaction(() => (ann.money -= 5));
    ann.words.splice(0, 2, "x");
    ann.words.push("y", "z");
    purses.add(2, { money: 1, words: [] });
    bags.getOrCreateMap(1).set("rose", 3).set("tea", 1);
    bags.getOrCreateMap(1).delete("rose");
    bags.getOrCreateMap(2).set("tea", 1);
    bills.put(undefined, 1, 1);
    bills.put(8, 1, 2);
    // This waits in the queue, which the failing transaction cuts back to its earlier length.
    afterCommit(() => left.push("paid"));
    throw new Error("no");
  };
  expect(() => transaction(fail)).toThrow("no");
  expect(all()).toBe(before);
  // The run that began with the first `add` has not ended yet, so this call is queued, too, and
  // needs the `await` below.
  afterCommit(() => left.push("refused"));
  await Promise.resolve();
  expect(left).toEqual(["refused"]);
  // `nextId` suspends the rollback: 1 was given inside the failed transaction, so 2 follows.
  expect(nextId("bill")).toBe((given[0] ?? 0) + 1);
});

/**
 * Overwrites bytes 100 to 299 in place; "r+" keeps the rest of the file.
 */
const spoil = (file: string) => writeSync(openSync(file, "r+"), Buffer.alloc(200, 7), 0, 200, 100);

// The number is how many milliseconds the timers run before the kill. After 0 the changes are only
// in the journal. After 1000 they were moved to the database, but not folded, so the journal is
// still full: either it is skipped up to `user_version`, or, if the log is unreadable, the main
// file's version 0 has it read from the start. After 60 000 the fold has put everything into
// world.db, and the other two files can go.
test.each([
  ["the journal", 0, () => {}],
  ["the database, with a damaged journal", 1000, (folder: string) => spoil(join(folder, "journal"))],
  ["the journal, with a damaged log of the database", 1000, (folder: string) => spoil(join(folder, "world.db-wal"))],
  ["one file", 60_000, (folder: string) => ["journal", "world.db-wal"].forEach((name) => void rmSync(join(folder, name)))],
])("after a kill a world is restored from %s", async (_, later, damage) => {
  // The first world is never closed. Its faked timers stand still after the damage, so it cannot
  // write into the files that the second one opens.
  vi.useFakeTimers({ toFake: ["setInterval"] });
  const folder = mkdtempSync(join(tmpdir(), "quorin-"));
  writeFileSync(join(folder, "journal"), '[[["records","purses",1'); // a power cut during the write
  const start = async () => {
    vi.resetModules();
    const { persistentMap, nextId, openWorld, DiskTable } = await import(".");
    const purses = persistentMap<number | string, Purse & { since?: string }>("purses", { since: "of old" });
    const bags = persistentMap<number, Map<string, number>>("bags");
    const bills = new DiskTable<string>("bills");
    // default records, which the program adds again at each start
    const ann = purses.add(1, { money: 5, words: [] });
    purses.add(2, { money: 5, words: [] });
    bags.getOrCreateMap(1).set("rose", 1);
    for (const number of [1, 2]) bills.put(`own ${number}`, 1, number);
    await openWorld(folder);
    return { purses, bags, bills, ann, next: nextId };
  };
  const { purses, bags, bills, ann, next } = await start();
  ann.money = 7;
  purses.delete(2);
  // The number 8 and the text "8" must stay two different keys on disk.
  for (const key of [9, 8, "8"]) purses.add(key, { money: 1, words: ["a"] }).words.push("b");
  purses.delete(9);
  bags.getOrCreateMap(1).delete("rose");
  bags.getOrCreateMap(3).set("tea", 2);
  bills.put(undefined, 1, 1);
  for (const number of [10, 9, 3]) bills.put(`bill ${number}`, 1, number);
  expect(next("bill")).toBe(1);
  await Promise.resolve();
  // Key 9 was deleted in the previous run, so it gets a new row and must come last, after "8".
  purses.add(9, { money: 1, words: [] });
  await Promise.resolve();
  vi.advanceTimersByTime(later);
  damage(folder);

  const again = await start();
  // `ann` was added with 5 before the world was loaded, and must show the stored 7 all the same.
  expect(again.ann).toEqual({ money: 7, words: [] });
  expect([...again.purses.keys()]).toEqual([1, 8, "8", 9]);
  expect(again.purses.get("8")).toEqual({ money: 1, words: ["a", "b"], since: "of old" });
  expect([...again.bags].map(([key, bag]) => [key, ...bag])).toEqual([[1], [3, ["tea", 2]]]);
  // Item 1 stays deleted although `start` puts it again, as its row remains without a value. The
  // others come in numeric order, not in the order 10, 9, 3 of their insertion.
  expect(again.bills.after(1, 0)).toEqual(["own 2", "bill 3", "bill 9", "bill 10"]);
  again.bills.put("bill 5", 1, 5);
  // "bill 5" was put in the same run and is not written yet, but must appear among the stored
  // items.
  expect(again.bills.before(1, 9, 2)).toEqual(["bill 5", "bill 3"]);
  expect([again.bills.get(1, 1), again.bills.get(1, 10), again.next("bill")]).toEqual([undefined, "bill 10", 2]);
});

test("a damaged journal is kept beside the new one, and no id is given again although its record is lost", async () => {
  const warned = vi.spyOn(console, "warn").mockReturnValue();
  const folder = mkdtempSync(join(tmpdir(), "quorin-"));
  const lines = [
    '[[["shelves","numbers","bill",0],7]]',
    '[[["recor?s","numbers","bill",""],1]]',
    '[[["shelves","numbers","bill",0],9]]',
  ];
  writeFileSync(join(folder, "journal"), `${lines.join("\n")}\n`);
  vi.resetModules();
  const { nextId, openWorld } = await import(".");
  await openWorld(folder);
  // Reading stops at the second line, whose table name is invalid, so the 9 after it is ignored.
  // The first line's 7 gives 8.
  expect(nextId("bill")).toBe(8);
  expect(warned.mock.calls).toEqual([[expect.stringContaining("the last moments are lost")]]);
  expect(readdirSync(folder).filter((name) => name.startsWith("journal.damaged-"))).toHaveLength(1);
});

test("keys that cannot be stored are refused, and a world that older versions have damaged with them still opens", async () => {
  const folder = mkdtempSync(join(tmpdir(), "quorin-"));
  // JSON turns undefined and NaN into null, hence the null keys. The entry `[1, ""]` stands
  // between "rose" and "tea", and must not replace the bag that holds them.
  const places = [
    [7, ""],
    [null, ""],
    [null, "rose"],
    ["", ""],
    ["", "rose"],
    [1, "rose"],
    [1, ""],
    [8, ""],
    [1, null],
    [1, "tea"],
  ];
  writeFileSync(join(folder, "journal"), `${JSON.stringify(places.map((place) => [["records", "bags", ...place], 2]))}\n`);
  vi.resetModules();
  const { openWorld, persistentMap } = await import(".");
  const bags = persistentMap<number, Map<string, number>>("bags");
  await openWorld(folder);
  const all = () => [...bags].map(([key, bag]) => [key, [...bag.keys()]]);
  expect(all()).toEqual([[1, ["rose", "tea"]]]);
  // The cast gets these keys past the type check, so that the check at run time is what refuses
  // them.
  for (const key of [undefined, "", Number.NaN] as never[]) {
    expect(() => bags.getOrCreateMap(key)).toThrow("Invalid key in bags");
    expect(() => bags.getOrCreateMap(1).set(key, 3)).toThrow("Invalid key in bags");
  }
  expect(all()).toEqual([[1, ["rose", "tea"]]]);
});
