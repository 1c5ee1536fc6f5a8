import type { Database } from "node-sqlite3-wasm";

type Entry = [part: unknown, owner: unknown, item: unknown, value: unknown];

/** In the order of each table. */
const orders = { records: ["rowid"], shelves: ["part", "owner", "item"] };

/** Up to the first that cannot be read. */
function read(db: Database, table: string, order: string): { entries: Entry[]; isWhole: boolean } {
  const entries: Entry[] = [];
  try {
    const all = db.prepare(`select part, owner, item, value from ${table} order by ${order}`);
    try {
      for (const { part, owner, item, value } of all.iterate()) {
        const isPlaced = ![part, owner, item].includes(null); // half a page ends in rows of nothing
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

/** What a sound table holds that is no entry any more, by its place. The database looks first, as it does so far quicker. */
export const unreadable = (db: Database): string[] =>
  Object.keys(orders)
    .flatMap((table) => db.all(`select * from ${table} where not json_valid(value) or instr(value, char(0))`))
    .flatMap(({ part, owner, item, value }) => (isSound(value) ? [] : `${part} ${owner} ${item}`));

/** Takes over what lies before and behind the damage, and tells how much that was. */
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
