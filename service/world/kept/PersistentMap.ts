import { type ChangedRecord, noteUndo, type RecordKey, type StoredKey } from "./run";
import { watchChanges } from "./watchChanges";

/**
 * A Map that survives a restart. Its records are changed in place: use the objects that it returns. Each change writes the
 * whole record, so data that grows belongs in an inner Map or a `DiskTable`.
 */
export class PersistentMap<K extends StoredKey, Value> extends Map<K, Value> {
  /** Keys that the program added before the file was read. It adds them again at each start, so a delete is stored as `null`. */
  #own = new Set<K>();
  /** Whether the records are in inner Maps. */
  #isNested = false;

  constructor(
    readonly part: string,
    /** Defaults for fields that records of older versions lack. */
    readonly fields: Partial<Value> = {},
    readonly owner?: StoredKey,
  ) {
    super();
  }

  /** Adds a record and returns the object to change later. */
  add(key: K, value: Value): Value {
    return this.set(key, value).get(key) as Value;
  }

  /** The inner Map at this key, created on first use. */
  getOrCreateMap(key: K): Value extends Map<infer Item extends StoredKey, infer Inner> ? PersistentMap<Item, Inner> : never {
    this.#requireKey(key);
    return this.#innerMap(key) as never;
  }

  #innerMap(key: K) {
    if (!this.#isNested) super.clear(); // records that were loaded without the key of their inner Map
    this.#isNested = true;
    if (!(this.get(key) instanceof PersistentMap)) super.set(key, new PersistentMap(this.part, {}, key) as Value);
    return this.get(key);
  }

  /** Refuses keys that would change in the database. */
  #requireKey(key: K) {
    if (key === undefined || key === "" || Number.isNaN(key)) throw new RangeError(`Invalid key in ${this.part}: ${key}`);
  }

  override set(key: K, value: Value): this {
    const [had, before] = [this.has(key), this.get(key)];
    if (had && Object.is(before, value)) return this;
    const row = this.#row(key);
    super.set(key, watchChanges(value, row));
    noteUndo(row, () => (had ? super.set(key, before as Value) : super.delete(key)));
    return this;
  }

  override delete(key: K): boolean {
    const value = this.get(key);
    if (value instanceof PersistentMap) value.clear();
    else if (this.has(key)) noteUndo(this.#row(key), () => super.set(key, value as Value));
    return super.delete(key);
  }

  override clear() {
    for (const key of this.keys()) this.delete(key);
  }

  /** Called before the first `load`. */
  beginLoading() {
    this.#own = new Set(this.keys());
    for (const value of this.values()) if (value instanceof PersistentMap) value.beginLoading();
  }

  /** Loads a row of the database. Records that the program already holds stay the same objects. */
  load(owner: StoredKey | null, item: StoredKey | null, value: unknown) {
    if (owner === null || owner === "" || item === null) return; // a record whose key an older version has lost
    if (item !== "") (this.#innerMap(owner as K) as PersistentMap<StoredKey, unknown>).#load(item, value);
    else if (!this.#isNested) this.#load(owner as K, value as Value | null);
  }

  #load(key: K, value: Value | null) {
    const known = this.get(key);
    if (value === null) this.delete(key);
    else if (typeof value !== "object" || Array.isArray(value)) this.set(key, value);
    else if (known) Object.assign(known, value);
    else this.set(key, { ...this.fields, ...value });
  }

  #row(key: K): ChangedRecord {
    this.#requireKey(key);
    return new RecordRow(this as PersistentMap<StoredKey, unknown>, key);
  }

  placeOf(key: K): RecordKey {
    return this.owner === undefined ? ["records", this.part, key, ""] : ["records", this.part, this.owner, key];
  }

  textOf(key: K): string | undefined {
    if (this.has(key)) return JSON.stringify(this.get(key));
    return this.#own.has(key) ? "null" : undefined;
  }
}

/** Tells how to store one record. Each record has such an object, so it has as few fields as possible. */
class RecordRow implements ChangedRecord {
  constructor(
    readonly records: PersistentMap<StoredKey, unknown>,
    readonly key: StoredKey,
  ) {}

  get place() {
    return this.records.placeOf(this.key);
  }

  text() {
    return this.records.textOf(this.key);
  }
}
