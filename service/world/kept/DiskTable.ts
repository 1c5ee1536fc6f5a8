import { noteUndo, type RecordKey, type StoredKey } from "./run";
import type { WorldStorage } from "./WorldStorage";

export const diskTables = new Map<string, DiskTable<unknown>>();

/**
 * A table on the disk for data that grows: bills, messages, visits. Each read returns a copy. `nextId` gives ids for new
 * items.
 */
export class DiskTable<Value> {
  /** Items, as JSON, that are not in the database yet. In tests, which have no database, all items. */
  readonly #fresh = new Map<StoredKey, Map<StoredKey, string | undefined>>();
  #disk: WorldStorage | undefined;

  constructor(readonly part: string) {
    if (diskTables.has(part)) throw new Error(`Two tables are called ${part}`);
    diskTables.set(part, this as DiskTable<unknown>);
  }

  /** Stores an item, or deletes it if there is no value. */
  put(value: Value | undefined, owner: StoredKey, item: StoredKey = 0) {
    // the database would refuse this key, now and after each restart
    if (owner === undefined || Number.isNaN(owner) || Number.isNaN(item))
      throw new Error(`Invalid key in ${this.part}: ${owner}`);
    const items = this.#fresh.get(owner) ?? new Map<StoredKey, string | undefined>();
    this.#fresh.set(owner, items);
    const [had, before] = [items.has(item), items.get(item)];
    items.set(item, JSON.stringify(value));
    const row = { place: this.#place(owner, item), text: () => items.get(item) };
    noteUndo(row, () => (had ? items.set(item, before) : items.delete(item)));
  }

  get(owner: StoredKey, item: StoredKey = 0): Value | undefined {
    const items = this.#fresh.get(owner);
    const text = items?.has(item) ? items.get(item) : this.#disk?.get(this.part, owner, item);
    return text === undefined ? undefined : JSON.parse(text);
  }

  /** Items after another one, oldest first. */
  after = (owner: StoredKey, item: number, limit = 100) => this.#beside(owner, item, limit, "after");

  /** Items before another one, newest first. Without `item`: the newest ones. */
  before = (owner: StoredKey, item = Number.MAX_SAFE_INTEGER, limit = 100) => this.#beside(owner, item, limit, "before");

  #beside(owner: StoredKey, item: number, limit: number, way: "after" | "before"): Value[] {
    const sign = way === "after" ? 1 : -1;
    const fresh = [...(this.#fresh.get(owner) ?? [])].filter(([key]) => sign * (Number(key) - item) > 0);
    const found = new Map<StoredKey, string | undefined>(this.#disk?.beside(this.part, owner, item, limit + fresh.length, way));
    for (const [key, text] of fresh) found.set(key, text);
    const texts = [...found].sort(([a], [b]) => sign * (Number(a) - Number(b))).flatMap(([, text]) => text ?? []);
    return texts.slice(0, limit).map((text) => JSON.parse(text));
  }

  /** Connects the table to the disk. Items that the program adds at each start are stored only the first time. */
  open(disk: WorldStorage) {
    this.#disk = disk;
    const own = [...this.#fresh].flatMap(([owner, items]) =>
      [...items].flatMap(([item, text]) => (text === undefined ? [] : [[this.#place(owner, item), text] as const])),
    );
    disk.bring(own);
    this.settle();
  }

  /** Called when all items are in the database, so that none must stay in memory. */
  settle() {
    this.#fresh.clear();
  }

  #place = (owner: StoredKey, item: StoredKey): RecordKey => ["shelves", this.part, owner, item];
}
