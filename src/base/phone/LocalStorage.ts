import { callWorker } from "../../device/background";
import type { SqlRow } from "../../device/database/database";
import type { Schema } from "../../device/database/migrate";

const footMark = "create table foot_mark (uid integer, rid integer, extra text, dateline integer, unique (uid, rid))";

const notes = "create table my_note (id integer primary key autoincrement, uid integer, rid integer, jid integer, content text)";

/** The tables of the app's database. Names and order of the columns must stay, as older phone apps have the same files. */
export const localSchema: Schema = {
  version: 5,
  create: [
    {
      sql: `create table quorin_user (uid integer primary key, name text, mark text, portraitUri text, version integer, members text);
      create table music (id integer primary key, type text, path text, name text, author text, dateline integer);
      create table book_message (msgId integer primary key, cmd integer, extra text, num integer, dateline integer)`,
    },
    { sql: footMark, optional: true },
    { sql: notes },
  ],
  upgrade: [
    { below: 2, sql: "alter table music add column type text default 'xiami'" },
    { below: 3, sql: "alter table quorin_user add column mark default ''", optional: true },
    { below: 4, sql: footMark, optional: true },
    { below: 5, sql: notes },
  ],
};

/** The app's own database on this device. Queries wait until it is open. */
export class LocalStorage {
  static async init(): Promise<boolean> {
    return (await callWorker({ part: "database", method: "open", argument: localSchema })) === true;
  }

  /** Runs a statement. Each `?` is replaced by the next value. */
  static async query(sql: string, ...values: (string | number | null)[]): Promise<SqlRow[]> {
    return (await callWorker({ part: "database", method: "query", argument: { sql, values } })) as SqlRow[];
  }
}
