import type { Disk } from "./Disk";
import { noteUndo, type RecordKey, type StoredKey } from "./run";

/** By their names. */
export const diskTables = new Map<string, DiskTable<unknown>>();

/**
 * What grows without end: bills, messages, visits. It stays on the disk and is read when asked, and each reading gives a copy.
 * `nextId` numbers the items of an owner in their order.
 */
export class DiskTable<Value> {
  /** As JSON: what is not on the disk yet. In test copies that is all. */
  readonly #fresh = new Map<StoredKey, Map<StoredKey, string | undefined>>();
  #disk: Disk | undefined;

  constructor(readonly part: string) {
    if (diskTables.has(part)) throw new Error(`Two shelves are called ${part}`);
    diskTables.set(part, this as DiskTable<unknown>);
  }

  /** Without a value the item is taken away. */
  put(value: Value | undefined, owner: StoredKey, item: StoredKey = 0) {
    // the disk would refuse it, now and at each start
    if (owner === undefined || Number.isNaN(owner) || Number.isNaN(item)) throw new Error(`No place in ${this.part}: ${owner}`);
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

  /** What came after an item, oldest first. */
  after = (owner: StoredKey, item: number, most = 100) => this.#beside(owner, item, most, "after");

  /** What came before an item, newest first. Without one it begins with the newest. */
  before = (owner: StoredKey, item = Number.MAX_SAFE_INTEGER, most = 100) => this.#beside(owner, item, most, "before");

  #beside(owner: StoredKey, item: number, most: number, way: "after" | "before"): Value[] {
    const sign = way === "after" ? 1 : -1;
    const fresh = [...(this.#fresh.get(owner) ?? [])].filter(([key]) => sign * (Number(key) - item) > 0);
    const found = new Map<StoredKey, string | undefined>(this.#disk?.beside(this.part, owner, item, most + fresh.length, way));
    for (const [key, text] of fresh) found.set(key, text);
    const texts = [...found].sort(([a], [b]) => sign * (Number(a) - Number(b))).flatMap(([, text]) => text ?? []);
    return texts.slice(0, most).map((text) => JSON.parse(text));
  }

  /** What the program brings at each start is new only once. */
  open(disk: Disk) {
    this.#disk = disk;
    const own = [...this.#fresh].flatMap(([owner, items]) =>
      [...items].flatMap(([item, text]) => (text === undefined ? [] : [[this.#place(owner, item), text] as const])),
    );
    disk.bring(own);
    this.settle();
  }

  /** All is on the disk. */
  settle() {
    this.#fresh.clear();
  }

  #place = (owner: StoredKey, item: StoredKey): RecordKey => ["shelves", this.part, owner, item];
}
