/*
 * Overwrites whole pages of a real SQLite file, and checks what salvaging brings into an empty
 * database: the rows of both tables and the file's version.
 */
import sqlite3InitModule from "@sqlite.org/sqlite-wasm";
import { expect, test } from "vitest";
import { salvageDatabase } from "./salvageDatabase";

const sqlite3 = await sqlite3InitModule();
const { capi, oo1, wasm } = sqlite3;

/** Opens a file's bytes as a database in memory. */
function opened(bytes: Uint8Array) {
  const db = new oo1.DB(":memory:");
  const place = wasm.allocFromTypedArray(bytes);
  // SQLite owns the bytes from here on and frees them when the database closes, so they must lie
  // in its own heap.
  capi.sqlite3_deserialize(db, "main", place, bytes.length, bytes.length, capi.SQLITE_DESERIALIZE_FREEONCLOSE);
  return db;
}

test.each([
  ["whole", [], true, 400, 400],
  ["with a hole in one table", [40], false, 400, 374],
  ["without its beginning", [0], false, 0, 0],
])("all readable rows of a file %s are copied", (_, holes, isWhole, songs, notes) => {
  const file = new oo1.DB(":memory:");
  file.exec("create table song (id integer primary key, name text); create table note (id integer primary key, text)");
  file.exec("begin");
  for (const table of ["song", "note"])
    for (let id = 1; id <= 400; id++) file.exec(`insert into ${table} values (?, ?)`, { bind: [id, "晚风".repeat(50)] });
  file.exec("create index by_name on song (name); commit; pragma user_version = 5");
  const bytes = capi.sqlite3_js_db_export(file);
  // Pages count from zero: 40 overwrites bytes 163840 to 167935, which costs 26 of the 400 notes,
  // while 0 destroys the file's header.
  for (const page of holes) bytes.fill(7, page * 4096, (page + 1) * 4096);

  const copy = new oo1.DB(":memory:");
  // Stays a function, so that `toThrow` can catch the error.
  const read = () => salvageDatabase(opened(bytes), copy);
  if (!songs) return expect(read).toThrow("not a database");
  expect(read()).toBe(isWhole);
  const count = (table: string) => copy.selectValue(`select count(*) from ${table}`);
  expect([count("song"), count("note"), copy.selectValue("pragma user_version")]).toEqual([songs, notes, 5]);
});
