import { DiskTable, diskTables } from "./DiskTable";
import { PersistentMap } from "./PersistentMap";
import { type StoredKey, setChangeWriter, withoutRollback } from "./run";
import { WorldStorage } from "./WorldStorage";

export { afterCommit, changeCount, onRollback, transaction, tryTransaction, withoutRollback } from "./run";
export type { StoredKey };
export { DiskTable };

/** All persistent Maps by name. */
export const persistentMapsByName = new Map<string, PersistentMap<StoredKey, unknown>>();
let isOpen = false;
let written: WorldStorage | undefined;

/**
 * Creates a Map that survives a restart and is always in memory. `fields` are defaults for what records of older versions lack.
 */
export function persistentMap<K extends StoredKey, Value>(part: string, fields?: Partial<Value>): PersistentMap<K, Value> {
  if (persistentMapsByName.has(part)) throw new Error(`Two persistent Maps are called ${part}`);
  if (isOpen) throw new Error(`The Map ${part} was created after the stored data was loaded: import its file earlier`);
  const records = new PersistentMap<K, Value>(part, fields);
  persistentMapsByName.set(part, records as never);
  return records;
}

const numbers = persistentMap<string, number>("numbers");
/** A copy of `numbers` in the database's other table. If one of them is damaged, ids still do not repeat. */
const copies = new DiskTable<number>("numbers");

/** The next id of a sequence. An id is never given twice, even if the request fails or the service restarts. */
export function nextId(row: string, atLeast = 1): number {
  const number = Math.max((numbers.get(row) ?? copies.get(row) ?? 0) + 1, atLeast);
  withoutRollback(() => {
    numbers.set(row, number);
    copies.put(number, row);
  });
  return number;
}

const begins: (() => void)[] = [];

/** Calls `begin` once the stored world has been loaded. */
export const onWorldLoaded = (begin: () => void) => void begins.push(begin);

/** Whether stored data contains this text, except in the parts of `beside`. Always true in tests, which store nothing. */
export const isMentionedInStorage = (text: string, ...beside: string[]) => written?.tells(text, beside) ?? true;

/** Call this as the service ends. What cannot be written now is still in the journal. */
export function closeWorld() {
  try {
    written?.fold();
  } catch {} // the disk may be full, which may be why the service ends
}

/** Loads the stored world, and stores all changes in this folder. Tests never call this and keep everything in memory. */
export async function openWorld(folder: string) {
  const { default: sqlite } = await import("node-sqlite3-wasm");
  isOpen = true;
  const disk = new WorldStorage(folder, (file) => new sqlite.Database(file));
  written = disk;
  for (const records of persistentMapsByName.values()) records.beginLoading();
  for (const { part, owner, item, value } of disk.records()) persistentMapsByName.get(part)?.load(owner, item, value);
  for (const shelf of diskTables.values()) shelf.open(disk);
  disk.onMoved = () => {
    for (const shelf of diskTables.values()) shelf.settle();
  };
  setChangeWriter((rows) => disk.write(rows));
  for (const begin of begins) begin();
}
