import type { SAHPoolUtil, Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import { salvageDatabase } from "./salvageDatabase";

/** The mark, which stands in the file as its `application_id`. */
export const mendedMark = 1;

/**
 * A new file takes the place of a damaged one, with all that can be read of it. Tells whether that was everything.
 * It is marked, for whoever can fetch again what it lacks.
 */
export function mendDatabase(file: string, files: SAHPoolUtil, { capi, oo1 }: Sqlite3Static): boolean {
  const copy = new oo1.DB(":memory:");
  let isWhole = false;
  try {
    const damaged = new files.OpfsSAHPoolDb(file);
    try {
      isWhole = salvageDatabase(damaged, copy);
    } finally {
      damaged.close();
      for (const part of ["", "-wal", "-journal"]) files.unlink(file + part);
    }
    copy.exec(`pragma application_id = ${mendedMark}`);
    void files.importDb(file, capi.sqlite3_js_db_export(copy)); // whatever its type says, it is done with bytes at once
  } catch (error) {
    isWhole = false;
    console.warn(`Nothing more of ${file} can be read`, error);
  }
  copy.close();
  return isWhole;
}
