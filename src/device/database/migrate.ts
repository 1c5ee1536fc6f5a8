import type { Database } from "@sqlite.org/sqlite-wasm";

interface Step {
  sql: string;
  /** Only for files that are older than this version. */
  below?: number;
  /** A failure leaves the step out. Each one runs by itself, so that it can. */
  optional?: boolean;
}

/** How a file's tables are made, and how an older file gets there. The version stands in the file. */
export interface Schema {
  version: number;
  create: Step[];
  upgrade?: Step[];
}

/** All or nothing: a step that fails leaves the file at its old version. A newer file is used as it is. */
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
