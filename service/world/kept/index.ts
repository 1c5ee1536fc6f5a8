import { Disk } from "./Disk";
import { DiskTable, diskTables } from "./DiskTable";
import { PersistentMap } from "./PersistentMap";
import { type StoredKey, withoutRollback, writeWith } from "./run";

export { afterCommit, changes, transaction, withoutRollback } from "./run";
export type { StoredKey };
export { DiskTable };

/** By their names. */
export const keptParts = new Map<string, PersistentMap<StoredKey, unknown>>();
let isOpen = false;
let written: Disk | undefined;

/** Records that are always at hand. `fields` are those that records of an older program lack. */
export function persistentMap<K extends StoredKey, Value>(part: string, fields?: Partial<Value>): PersistentMap<K, Value> {
  if (keptParts.has(part)) throw new Error(`Two parts of the world are called ${part}`);
  if (isOpen) throw new Error(`The world was read before ${part} was there: a file that comes later cannot keep anything`);
  const records = new PersistentMap<K, Value>(part, fields);
  keptParts.set(part, records as never);
  return records;
}

const numbers = persistentMap<string, number>("numbers");
/** The same in the other table of the file: no damaged page takes both, and begins to give them again. */
const copies = new DiskTable<number>("numbers");

/** The next number of a row. It is never given twice, whatever happens to the service or to whoever asked. */
export function nextId(row: string, atLeast = 1): number {
  const number = Math.max((numbers.get(row) ?? copies.get(row) ?? 0) + 1, atLeast);
  withoutRollback(() => {
    numbers.set(row, number);
    copies.put(number, row);
  });
  return number;
}

const begins: (() => void)[] = [];

/** Called once the world was read, by what holds more than records. */
export const onWorldLoaded = (begin: () => void) => void begins.push(begin);

/** Whether anything that is written down names this, beside these parts. Test copies write nothing: there it may be so. */
export const isNamed = (text: string, ...beside: string[]) => written?.tells(text, beside) ?? true;

/** To be called as the service ends. What does not get there stands in the journal. */
export function closeWorld() {
  try {
    written?.fold();
  } catch {} // a full disk, which may be why it ends
}

/** Takes up the world where it was left, and keeps it in this folder. Test copies never call this: all stays in memory. */
export async function openWorld(folder: string) {
  const { default: sqlite } = await import("node-sqlite3-wasm");
  isOpen = true;
  const disk = new Disk(folder, (file) => new sqlite.Database(file));
  written = disk;
  for (const records of keptParts.values()) records.beginLoading();
  for (const { part, owner, item, value } of disk.records()) keptParts.get(part)?.load(owner, item, value);
  for (const shelf of diskTables.values()) shelf.open(disk);
  disk.onMoved = () => {
    for (const shelf of diskTables.values()) shelf.settle();
  };
  writeWith((rows) => disk.write(rows));
  for (const begin of begins) begin();
}
