import type { Database } from "node-sqlite3-wasm";

type Entry = [part: unknown, owner: unknown, item: unknown, value: unknown];

/** The columns by which each table is sorted. */
const orders = { records: ["rowid"], shelves: ["part", "owner", "item"] };

/** Reads entries up to the first damaged place. `isWhole` tells whether there was none. */
function read(db: Database, table: string, order: string): { entries: Entry[]; isWhole: boolean } {
  const entries: Entry[] = [];
  try {
    const all = db.prepare(`select part, owner, item, value from ${table} order by ${order}`);
    try {
      for (const { part, owner, item, value } of all.iterate()) {
        const isPlaced = ![part, owner, item].includes(null); // a truncated page ends in rows of nulls
        if (isPlaced && isSound(value)) entries.push([part, owner, item, value]);
      }
    } finally {
      all.finalize();
    }
    return { entries, isWhole: true };
  } catch {
    return { entries, isWhole: false };
  }
}

function isSound(value: unknown) {
  try {
    return value === null || JSON.parse(value as string) !== undefined;
  } catch {
    return false;
  }
}

/** The places of entries whose value is not valid JSON. The database preselects them, which is far quicker. */
export const findCorruptEntries = (db: Database): string[] =>
  Object.keys(orders)
    .flatMap((table) => db.all(`select * from ${table} where not json_valid(value) or instr(value, char(0))`))
    .flatMap(({ part, owner, item, value }) => (isSound(value) ? [] : `${part} ${owner} ${item}`));

/** Copies the entries before and after the damage. Returns how many. */
export function salvageWorld(from: Database, to: Database): number {
  let count = 0;
  to.exec("begin");
  for (const [table, order] of Object.entries(orders)) {
    const { entries, isWhole } = read(from, table, order.join());
    if (!isWhole) entries.push(...read(from, table, order.map((column) => `${column} desc`).join()).entries.reverse());
    const take = to.prepare(`insert into ${table} values (?, ?, ?, ?) on conflict do nothing`);
    for (const entry of entries) count += take.run(entry as never).changes;
    take.finalize();
  }
  to.exec("commit");
  return count;
}
