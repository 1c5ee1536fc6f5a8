/*
 * Applies the schema of the app's database to SQLite databases in memory: new ones, and ones that
 * an older or newer version left. Each starting state is some SQL plus a `user_version`, which
 * decides the upgrade steps that run.
 */
import sqlite3InitModule from "@sqlite.org/sqlite-wasm";
import { expect, test, vi } from "vitest";
import { migrate } from "../../device/database/migrate";
import { localSchema } from "./LocalStorage";

const { oo1 } = await sqlite3InitModule();
/**
 * Joined in table order, so the order of columns is compared too. A missing table gives an empty
 * string.
 */
const columns = (db: InstanceType<typeof oo1.DB>, table: string) =>
  db.selectValues("select name from pragma_table_info(?)", [table]).join();

const fileOf = (version: number, sql: string) => {
  const db = new oo1.DB(":memory:");
  db.exec(`${sql}; pragma user_version = ${version}`);
  return db;
};

test("a new device gets all tables", () => {
  const db = new oo1.DB(":memory:");
  migrate(db, localSchema);
  expect(columns(db, "quorin_user")).toBe("uid,name,mark,portraitUri,version,members");
  expect(columns(db, "music")).toBe("id,type,path,name,author,dateline");
  expect(columns(db, "book_message")).toBe("msgId,cmd,extra,num,dateline");
  db.exec("insert into foot_mark values (1, 2, '', 0)");
  expect(() => db.exec("insert into foot_mark values (1, 2, '', 0)")).toThrow("UNIQUE");
  expect(db.selectValue("pragma user_version")).toBe(5);
});

test("older files keep their data when they are upgraded", () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  // The bracket stays open so that each file can add columns of its own.
  const users = "create table quorin_user (uid integer primary key, name text";
  const songs = "create table music (id integer primary key, path text); insert into music values (1, '/a.mp3')";

  // Version 1 lacks `type` and `mark`, so the existing rows take the defaults of the added
  // columns.
  const first = fileOf(1, `${users}); ${songs}; insert into quorin_user values (7, '阿柚')`);
  migrate(first, localSchema);
  expect(first.selectObjects("select type, path from music")).toEqual([{ type: "xiami", path: "/a.mp3" }]);
  expect(first.selectValue("select mark from quorin_user")).toBe("");

  // `mark` exists already, so adding it fails. That step is optional, and the later ones still
  // create `foot_mark`.
  const second = fileOf(2, `${users}, mark text); ${songs}`);
  migrate(second, localSchema);
  expect(columns(second, "foot_mark")).toBe("uid,rid,extra,dateline");

  // Version 6 is above the schema's 5: no tables are added, and only the number is set back.
  const newer = fileOf(6, "create table other (id)");
  migrate(newer, localSchema);
  expect([columns(newer, "other"), columns(newer, "music"), newer.selectValue("pragma user_version")]).toEqual(["id", "", 5]);
});

test("a failed upgrade leaves the file as it was", () => {
  // Without a `music` table the first step fails, and it is not optional.
  const db = fileOf(1, "create table quorin_user (uid)");
  expect(() => migrate(db, localSchema)).toThrow("music");
  expect([columns(db, "quorin_user"), db.selectValue("pragma user_version")]).toEqual(["uid", 1]);
});
