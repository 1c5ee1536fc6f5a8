import type { SAHPoolUtil, Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import { salvageDatabase } from "./salvageDatabase";

/** Marks a repaired file, as its `application_id`. */
export const repairedFileMark = 1;

/**
 * Replaces a damaged file by one with all rows that can be read, and returns whether that was all. The new file is marked, so
 * that its owner can fetch what is missing.
 */
export function repairDatabase(file: string, files: SAHPoolUtil, { capi, oo1 }: Sqlite3Static): boolean {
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
    copy.exec(`pragma application_id = ${repairedFileMark}`);
    void files.importDb(file, capi.sqlite3_js_db_export(copy)); // synchronous for bytes, although its type allows a promise
  } catch (error) {
    isWhole = false;
    console.warn(`Nothing more of ${file} can be read`, error);
  }
  copy.close();
  return isWhole;
}
