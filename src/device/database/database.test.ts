/*
 * Runs the app's database on in-memory SQLite files, through a fake opener that hands out a fresh,
 * empty file whenever it is given a trouble. The inserted row tells the files apart: it survives a
 * wrong statement, and is gone after the damage.
 */
import sqlite3InitModule, { type Database } from "@sqlite.org/sqlite-wasm";
import { expect, test, vi } from "vitest";
import { appDatabase } from "./database";

const { oo1 } = await sqlite3InitModule();
const schema = { version: 1, create: [{ sql: "create table songs (name)" }] };
const read = { sql: "select count(*) as count from songs", values: [] };

test("a damaged file is replaced by an empty one, and a wrong statement changes nothing", async () => {
  vi.spyOn(console, "warn").mockReturnValue();
  let file = new oo1.DB(":memory:");
  const open = vi.fn((_: string, prepare: (db: Database) => void, trouble?: string) => {
    if (trouble) file = new oo1.DB(":memory:");
    prepare(file);
    return file;
  });
  const database = appDatabase(Promise.resolve(open));
  await database.open(schema);
  await database.query({ sql: "insert into songs values (?)", values: ["晚风"] });
  await expect(database.query({ sql: "select * from films", values: [] })).rejects.toThrow("no such table");
  expect(await database.query(read)).toEqual([{ count: 1 }]);

  // Only this file object fails, so the retry on its replacement can succeed.
  vi.spyOn(file, "selectObjects").mockImplementation(() => {
    throw Object.assign(new Error("database disk image is malformed"), { resultCode: 11 });
  });
  // Both queries fail on the same file, but the second finds the promise already replaced and just
  // waits for it, so the opener runs twice in all, not three times.
  expect(await Promise.all([database.query(read), database.query(read)])).toEqual([[{ count: 0 }], [{ count: 0 }]]);
  expect(open.mock.calls).toEqual([
    ["/quorin.db", expect.any(Function), undefined],
    ["/quorin.db", expect.any(Function), "damaged"],
  ]);
});
