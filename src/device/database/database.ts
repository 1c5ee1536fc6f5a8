import type { Database, SqlValue } from "@sqlite.org/sqlite-wasm";
import { migrate, type Schema } from "./migrate";

export type Row = Record<string, SqlValue>;

/** The tables of the app itself. Statements that come before their file is open wait for it. */
export function appDatabase(file: Promise<(name: string) => Database>) {
  let open: (db: Promise<Database>) => void;
  const opened = new Promise<Database>((done) => (open = done));
  opened.catch(() => {}); // each statement tells its own asker
  return {
    async open(schema: Schema) {
      open(
        file.then((take) => {
          const db = take("/quorin.db");
          migrate(db, schema);
          return db;
        }),
      );
      await opened;
      return true;
    },
    async query({ sql, values }: { sql: string; values: SqlValue[] }): Promise<Row[]> {
      return (await opened).selectObjects(sql, values.length ? values : undefined);
    },
  };
}
