import type { Database, SqlValue } from "@sqlite.org/sqlite-wasm";
import { migrate, type Schema } from "./migrate";
import type { OpenFile } from "./takeOverStorage";
import { type DatabaseTrouble, troubleOf } from "./trouble";

export type SqlRow = Record<string, SqlValue>;

/** The tables of the app itself. Statements that arrive before the file is open wait for it. */
export function appDatabase(storage: Promise<OpenFile>) {
  let begin: (db: Promise<Database>) => void;
  let opened = new Promise<Database>((done) => (begin = done));
  opened.catch(() => {}); // each statement reports the error to its caller
  let make: (trouble?: DatabaseTrouble) => Promise<Database>;

  /**
   * Reopens the file after an error that would otherwise last. If the phone is full, throws the error, as the file can still be
   * read.
   */
  const makeAnew = (error: unknown) => {
    const trouble = troubleOf(error);
    if (!trouble || trouble === "full") throw error;
    console.warn("The app's database is opened again", error);
    return make(trouble);
  };

  return {
    async open(schema: Schema) {
      make = async (trouble) => (await storage)("/quorin.db", (db) => migrate(db, schema), trouble);
      begin(make().catch(makeAnew));
      await opened;
      return true;
    },
    async query({ sql, values }: { sql: string; values: SqlValue[] }): Promise<SqlRow[]> {
      const run = (db: Database) => db.selectObjects(sql, values.length ? values : undefined);
      const file = opened;
      const db = await file;
      try {
        return run(db);
      } catch (error) {
        if (file === opened) opened = makeAnew(error);
        return run(await opened);
      }
    },
  };
}
