import type { Database } from "@sqlite.org/sqlite-wasm";

/** Copies a table from both ends, up to the damaged part. Returns whether nothing was damaged. */
function copyRows(from: Database, to: Database, table: string): boolean {
  const name = `"${table.replaceAll('"', '""')}"`;
  for (const way of ["asc", "desc"]) {
    try {
      const rows = from.prepare(`select * from ${name} order by rowid ${way}`);
      try {
        const put = to.prepare(`insert or ignore into ${name} values (${Array(rows.columnCount).fill("?")})`);
        while (rows.step()) put.bind(rows.get([])).stepReset();
        put.finalize();
      } finally {
        rows.finalize();
      }
      return way === "asc";
    } catch {} // tries the other end next
  }
  return false;
}

/** Copies all readable tables and rows into an empty database. Returns whether nothing was damaged. */
export function salvageDatabase(from: Database, to: Database): boolean {
  from.exec("pragma locking_mode = exclusive; pragma writable_schema = on"); // or else one damaged table hides all others
  const parts = from.selectObjects(
    "select type, name, sql from sqlite_schema where sql is not null and name not like 'sqlite_%'",
  );
  const tables = parts.filter(({ type }) => type === "table");
  to.exec("begin");
  for (const { sql } of tables) to.exec(`${sql}`);
  const whole = tables.map(({ name }) => copyRows(from, to, `${name}`));
  for (const { type, sql } of parts) if (type === "index") to.exec(`${sql}`);
  to.exec(`pragma user_version = ${from.selectValue("pragma user_version")}; commit`);
  return !whole.includes(false);
}
