import type { Database } from "@sqlite.org/sqlite-wasm";

interface Step {
  sql: string;
  /** Runs only for files that are older than this version. */
  below?: number;
  /** A failure skips only this step, as each one runs by itself. */
  optional?: boolean;
}

/** The statements that create a file's tables, and those that upgrade an older file. The file stores its version. */
export interface Schema {
  version: number;
  create: Step[];
  upgrade?: Step[];
}

/** Creates or upgrades all tables, or leaves the file at its old version. A newer file is used as it is. */
export function migrate(db: Database, { version, create, upgrade = [] }: Schema) {
  const old = Number(db.selectValue("pragma user_version"));
  if (old === version) return;
  const steps = old === 0 ? create : upgrade.filter(({ below = Number.POSITIVE_INFINITY }) => old < below);
  db.transaction(() => {
    for (const { sql, optional } of steps) {
      try {
        db.exec(sql);
      } catch (error) {
        if (!optional) throw error;
        console.warn("The database does without a step", error);
      }
    }
    db.exec(`pragma user_version = ${version}`);
  });
}
