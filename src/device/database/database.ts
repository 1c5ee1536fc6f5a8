import type { Database, SqlValue } from "@sqlite.org/sqlite-wasm";
import { migrate, type Schema } from "./migrate";
import type { OpenFile } from "./takeStorage";
import { type Trouble, troubleOf } from "./trouble";

export type Row = Record<string, SqlValue>;

/** The tables of the app itself. Statements that come before their file is open wait for it. */
export function appDatabase(storage: Promise<OpenFile>) {
  let begin: (db: Promise<Database>) => void;
  let opened = new Promise<Database>((done) => (begin = done));
  opened.catch(() => {}); // each statement tells its own asker
  let make: (trouble?: Trouble) => Promise<Database>;

  /** What a damaged file held is lost, and it would fail for ever: an empty one takes its place. */
  const makeAnew = (error: unknown) => {
    if (troubleOf(error) !== "damaged") throw error;
    console.warn("The app's tables begin anew", error);
    return make("damaged");
  };

  return {
    async open(schema: Schema) {
      make = async (trouble) => {
        const db = (await storage)("/quorin.db", trouble);
        migrate(db, schema);
        return db;
      };
      begin(make().catch(makeAnew));
      await opened;
      return true;
    },
    async query({ sql, values }: { sql: string; values: SqlValue[] }): Promise<Row[]> {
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
