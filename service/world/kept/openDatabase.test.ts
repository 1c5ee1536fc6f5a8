/*
 * Damages a filled database in several ways and checks what `openDatabase` makes of it. Each case
 * fills both tables, closes the file, damages it and opens it again, which must warn once and keep
 * whatever is readable. The same file then plays a repair that was cut short, which must be
 * finished without another warning.
 */
import { mkdtempSync, openSync, readdirSync, readFileSync, renameSync, statSync, truncateSync, writeSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import sqlite from "node-sqlite3-wasm";
import { expect, test, vi } from "vitest";
import { openDatabase } from "./openDatabase";

const many = 1000;
const spoil = (file: string, at: number) => writeSync(openSync(file, "r+"), Buffer.alloc(3 * 4096, 7), 0, 3 * 4096, at);

/** Puts an invalid character into one entry. The tables stay sound, so only a reader of the entry notices. */
function spoilText(file: string) {
  const db = openDatabase(file, (at) => new sqlite.Database(at));
  // A raw control character is not allowed inside a JSON string, but to the database it is
  // ordinary text.
  for (const table of ["records", "shelves"]) db.run(`update ${table} set value = '"x' || char(3) || '"' where item = 0`);
  db.close();
}

/** Changes the key of one entry, so that it belongs to no part. The table itself stays sound. */
function spoilKey(file: string) {
  const bytes = readFileSync(file);
  // Finds the last value in the file, then the nearest "part" before it, which is that entry's
  // key. "pork" is as long, so nothing shifts.
  writeSync(openSync(file, "r+"), "pork", bytes.lastIndexOf("part", bytes.lastIndexOf('"xxx')));
}

// The last column holds the first and last item that must survive, or nothing. The first case hits
// the middle, rounded down to a page: in a file of 105 pages, it starts at 52 * 4096.
test.each([
  ["damaged pages", (file: string) => spoil(file, Math.floor(statSync(file).size / 8192) * 4096), "is damaged", [0, many - 1]],
  ["an invalid character", spoilText, "part 7 0", [1, many - 1]],
  ["a wrong key", spoilKey, "is damaged", [0, many - 1]],
  ["no end", (file: string) => truncateSync(file, Math.floor(statSync(file).size * 0.8)), "is damaged", [0, expect.any(Number)]],
  ["a damaged beginning", (file: string) => spoil(file, 0), "is damaged", []],
  ["no content", (file: string) => truncateSync(file), "was empty", []],
])("a database with %s is reported and kept, and a new one has all that can be read", (_, damage, said, ends) => {
  // The spy is shared by all cases, so its earlier calls must be cleared before they are counted.
  const complaint = vi
    .spyOn(console, "warn")
    .mockReset()
    .mockImplementation(() => {});
  const folder = mkdtempSync(join(tmpdir(), "quorin-"));
  const file = join(folder, "world.db");
  const open = () => openDatabase(file, (at) => new sqlite.Database(at));
  const db = open();
  db.exec("begin");
  for (let item = 0; item < many; item++) {
    for (const table of ["records", "shelves"])
      db.run(`insert into ${table} values ('part', 7, ?, ?)`, [item, `"${"x".repeat(200)}"`]);
  }
  db.exec("commit");
  // Closing merges the log into the main file, so the damage below hits the real data.
  db.close();
  expect(complaint).not.toHaveBeenCalled();

  damage(file);
  const again = open();
  expect(complaint.mock.calls).toEqual([[expect.stringContaining(said)]]);
  expect(readdirSync(folder).filter((name) => name.includes("damaged-"))).toHaveLength(said === "was empty" ? 0 : 1);
  for (const table of ["records", "shelves"]) {
    const items = again.all(`select item from ${table} order by item`).map(({ item }) => item);
    expect([items.at(0), items.at(-1)].filter((item) => item !== undefined)).toEqual(ends);
    // At least 500 of 1000 items must survive, or 0 where nothing is readable.
    expect(items.length).toBeGreaterThanOrEqual(ends.length && many / 2);
  }
  const kept = again.all("select * from records").length;
  again.close();
  renameSync(file, `${file}.mended`); // as if the service was killed during a repair, before the new file got its final name
  const last = open();
  expect(last.all("select count(*) as count from records")).toEqual([{ count: kept }]);
  last.close();
  expect(complaint).toHaveBeenCalledTimes(1);
});
